namespace Server;

/// <summary>Turns a row of the reward groups into goods.</summary>
internal static class Rewards
{
    private const int AlwaysGiven = 0;

    /// <summary>Each draw of each of its drop groups gives the fixed rows, and one of the others by their odds.</summary>
    /// <param name="turn">Its dice decide.</param>
    /// <param name="rewardGroupId">0, as in an empty cell, gives nothing.</param>
    public static Goods Draw(this Turn turn, int rewardGroupId)
    {
        if (rewardGroupId == 0)
            return Goods.None;

        var goods = new List<Good>();
        foreach (var (dropGroup, draws) in turn.Tables.Get<RewardGroupDefine>(rewardGroupId).dropGroup.Select(Amount.Parse))
        {
            var rows = RewardRules.Rows(turn.Tables, dropGroup).ToLookup(row => row.randomType == AlwaysGiven);
            for (var draw = 0; draw < draws; draw++)
            {
                goods.AddRange(rows[true].Select(GoodOf));
                if (turn.DrawOne([.. rows[false]]) is { } picked)
                    goods.Add(picked);
            }
        }

        return new Goods(goods);
    }

    /// <summary>One of the rows by their odds, or null if there are none.</summary>
    public static Good? DrawOne(this Turn turn, List<RewardDropDefine> rows)
    {
        var ticket = turn.Dice.Next(rows.Sum(row => row.odds));
        return rows.Find(row => (ticket -= row.odds) < 0) is { } picked ? GoodOf(picked) : null;
    }

    private static Good GoodOf(RewardDropDefine row) => new((GoodKind)row.type, row.itemid, row.num);
}
