export default {
  monopolyHub: {
    howto: {
      goal: "When the last round ends, be the richest in cash, deeds and buildings.",
      steps: {
        learn: {
          title: "Complete a district",
          body: "Streets with a band of the same colour are one district. Trade for the deed you lack: give another deed, cash or a release card. On a full district you can build, and its bare streets bring double rent.",
          imageDescription:
            "Three deeds with a yellow band. Red owns two, and an arrow brings the third from blue to the free place beside them.",
        },
        roll: {
          title: "Roll, then buy or auction",
          body: "If you land on a deed that nobody owns, buy it at its price or tap “Auction”. Bids open at half the price, and you can bid too. If somebody else owns it, you pay them rent.",
        },
        finish: {
          title: "Build and trade before your turn ends",
          body: "Before and after the roll you can build, mortgage deeds or make one trade offer. Then tap “End turn”. Doubles roll again. When everybody has had a turn, a round is over.",
        },
      },
      details: {
        opening: {
          title: "Starting the game",
          body: "Two to four people play. Everybody has 1,500 and is offered four deeds, or five with two players. Give one back and buy the others at their printed prices. Each time you pass Start you collect 200.",
        },
        debt: {
          title: "Building and debt",
          body: "Build evenly on a district that is all yours and has no mortgage. After three houses on each street comes a hotel. If you cannot pay what you owe, sell buildings to the bank for half, mortgage deeds or trade.",
        },
        jail: {
          title: "Detention",
          body: "Three doubles in a row, the space “Go to detention” and some cards detain you. Next turn you leave with 50, a release card or doubles. If you roll no doubles, you pay 50 and move by that roll. You still collect rent.",
        },
        ranking: {
          title: "The end and net worth",
          body: "The game ends after ten rounds, or fourteen with two players. Net worth is cash, deed prices (half when mortgaged) and building costs. If somebody goes bankrupt or resigns, play ends at once, with that player last.",
        },
      },
    },
  },
};
