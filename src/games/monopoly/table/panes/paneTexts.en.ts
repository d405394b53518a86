/** What only panes say: it comes with them. */
export default {
  ui: {
    advice: {
      suggested: "Suggested",
    },
    toolHint: {
      book: "Owner and rent of every space",
      bank: "Build, mortgage and sell",
      bargain: "Deeds and cash with one player",
      auction: "Bids, and whose turn it is",
      activity: "All that has happened",
      draft: "The market before the first roll",
    },
    space: {
      go: "Collect 200 each time you pass.",
      fund: "Draw a fund card.",
      news: "Draw a news card.",
      tax: "Pay 200 in tax.",
      levy: "Pay a levy of 100.",
      park: "Nothing happens here. Catch your breath.",
      detention:
        "Just passing? Nothing happens. Detained players leave with 50, a release card or doubles.",
      goToDetention: "Go directly to detention. Your turn ends.",
    },
    tips: {
      draft: "Tap the deed that helps you least. You buy the others at their prices.",
      pre: "Before you roll you can build, mortgage or make one trade offer.",
      buy: "If you don’t buy it, it goes to auction, and you can bid there too.",
      auction: "Whoever withdraws is out. The last bid that nobody answers wins.",
      building: "This is the bank’s last building. The winner builds on a street of their own.",
      detention: "Pay 50, use a release card or roll doubles. If you miss, you pay 50 and move on.",
      debt: "Sell buildings, mortgage deeds or trade until you can pay.",
      tradeReply: "Accept, decline or make one counter-offer.",
      post: "You can still build, mortgage or trade.",
    },
    rules: {
      title: "How to play Rivura Rerevuz",
      gotIt: "Back to the table",
      body: "In short: buy deeds, complete a district, build and collect rent. The highest net worth wins at the end.",
      sections: {
        goal: {
          title: "Goal",
          body: "The game ends after ten rounds, or fourteen with two players. Net worth is cash, deed prices (half when mortgaged) and building costs. A bankruptcy ends play at once, with that player last.",
        },
        start: {
          title: "Start",
          body: "You have 1,500 and are offered four deeds, or five with two players. Give one back and buy the others at their printed prices.",
        },
        turn: {
          title: "Your turn",
          body: "Roll and move clockwise. Passing Start brings 200. Doubles roll again, but the third double means detention. Before and after the roll you can build, mortgage or make one trade offer.",
        },
        buy: {
          title: "Buying and auctions",
          body: "Buy an unowned deed at its price or send it to auction. Bids open at half the price, and everyone bids in turn. Whoever withdraws is out; the last unanswered bid wins.",
        },
        rent: {
          title: "Rent",
          body: "Rent is paid automatically. On a full district bare streets bring double. Station rent grows with the stations held, utilities bring 4 or 10 times the dice. A mortgaged deed brings nothing.",
        },
        build: {
          title: "Building",
          body: "Build evenly on a whole district without mortgages. After three houses on each street comes a hotel. The bank takes buildings back for half.",
        },
        trade: {
          title: "Trading",
          body: "Swap deeds, cash or a release card with one player, who accepts, declines or counters once. You see what a deal changes before you send it.",
        },
        jail: {
          title: "Detention",
          body: "Leave with a release card, 50 or doubles. If your roll misses, you pay 50 and move. You still collect rent.",
        },
        debt: {
          title: "Debt",
          body: "Short of cash? Sell buildings, mortgage deeds or trade first. Only when nothing is left are you bankrupt.",
        },
      },
    },
    insolvencyWarning: "Declaring bankruptcy ends the game for everybody, and you finish last.",
  },
};
