import { joinClasses } from "./joinClasses";

type Axes = Readonly<Record<string, Readonly<Record<string, string>>>>;

/** How a component looks: its base, and for each axis the classes of every value. */
export interface VariantSpec<A extends Axes> {
  base?: string;
  /** In the order in which they are applied; a later axis wins over an earlier one. */
  axes: A;
  defaults?: { readonly [Axis in keyof A]?: keyof A[Axis] };
}

export type VariantProps<A extends Axes> = { readonly [Axis in keyof A]?: keyof A[Axis] | null } & {
  readonly className?: string;
};

/** Makes the function that turns a component's props into its class string. */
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
