import { joinClasses } from "./joinClasses";

type Axes = Readonly<Record<string, Readonly<Record<string, string>>>>;

/** Base classes, and the classes for each value of each axis. */
export interface VariantSpec<A extends Axes> {
  base?: string;
  /** Applied in this order: later axes override earlier ones. */
  axes: A;
  defaults?: { readonly [Axis in keyof A]?: keyof A[Axis] };
}

export type VariantProps<A extends Axes> = { readonly [Axis in keyof A]?: keyof A[Axis] | null } & {
  readonly className?: string;
};

/** Returns a function from a component's props to its class string. */
export function createVariants<const A extends Axes>(spec: VariantSpec<A>) {
  return (props: VariantProps<A> = {}): string =>
    joinClasses(
      spec.base,
      Object.entries(spec.axes).map(([axis, classes]) => {
        const value = props[axis] ?? spec.defaults?.[axis];
        return value != null && Object.hasOwn(classes, value) && classes[String(value)];
      }),
      props.className,
    );
}
