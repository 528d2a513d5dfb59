namespace Client;

/// <summary>What attacking a monster asks of the player: its level must be open, and it costs action points.</summary>
public static class MonsterAttack
{
    private const int LevelLocked = 500201;

    /// <summary>Nothing for the monster that the march has paid for last.</summary>
    public static long Cost(ArmyLandObjData army, long monsterId, int price) => army.lastAtkMonsterObjectId == monsterId
        ? 0
        : MarchRules.ActionPoints(Data, price, army.killMonsterReduceVit, CaptainDiscount(army));

    public static long CaptainDiscount(ArmyLandObjData army) => (long)Proxy<PlayerAttributeProxy>()
        .GetHeroAttribute(army.mainHeroId, Protomsg.PlayerExtendAttribute.KExtendAttrkNeutralCostApDecrease).value;

    /// <summary>A refusal is shown to the player.</summary>
    /// <param name="monster">The target.</param>
    /// <param name="attackers">None for a march that is still to be composed.</param>
    public static bool Approve(BarbarianLandObjData monster, IReadOnlyList<ArmyLandObjData> attackers)
    {
        if (monster.monsterDefine is not { } row || monster.gameobject.OrNull()?.Position is not { } place)
            return false;

        if (!Global<GlobalViewLevelMediator>().IsLodVisable(place.X, place.Z))
        {
            Log.Info("当前自由行军目的在迷雾里");
            return false;
        }

        var player = Proxy<PlayerProxy>();
        if (monster.objectType == RssType.Monster && player.BarbarianLevel + 1 < row.level)
        {
            Tip.CreateTip(Text(LevelLocked, player.BarbarianLevel + 1), Tip.TipStyle.Middle).Show();
            return false;
        }

        var cost = attackers.Count == 0 ? row.ap : attackers.Sum(army => Cost(army, monster.objectId, row.ap));
        if (monster.objectType is not (RssType.Monster or RssType.SummonAttackMonster) || player.ActionPower >= cost)
            return true;

        PlayerDataHelp.ShowActionUI((int)cost);
        return false;
    }
}
