/*
 * Holds the choices for one march and keeps heroes and soldiers in step. The constructor picks
 * free heroes, or the saved troop of an expedition, and passes them to Lead. Lead is also the way
 * to change them later: it renews the limit, the load factor, the offer and the suggestion of
 * soldiers. MarchFigures and MarchDispatch read the result.
 */
using Protomsg;
using static Client.HeroProxy;

namespace Client;

/// <summary>The march that is being composed: its target, its heroes and its soldiers.</summary>
public sealed class MarchDraft
{
    private const int StarsForDeputy = 3;

    public MarchDraft(OpenPanelData order)
    {
        Order = order;
        // What the point still holds, as weight: 1000 units of a resource that weighs 2 give 2000.
        // It is set before Lead asks for a suggestion.
        if (Purpose == TroopAttackType.Collect && Target is RssCollectLandObjData { resourceGatherTypeDefine: { } kind } point)
            Soldiers.LoadAtTarget = point.resourceAmount * Proxy<RssProxy>().GetResWeight(kind.type);

        FindFreeHeroes();
        // In the guide's fight both places start empty.
        if (!GuideManager.Instance.IsGuideFightBarbarian)
            (Captain, Deputy) = (FreeHeroes.FirstOrDefault(), SpareHero());

        var saved = IsExpedition ? Proxy<ExpeditionProxy>().GetPlayerTroopData(order.ExpeditionTroopIndex) : null;
        // The saved heroes replace the suggested ones, but Lead still applies its rule for
        // deputies to them.
        if (saved != null)
            (Captain, Deputy) = (Proxy<HeroProxy>().GetHeroByID(saved.MainHeroId), Proxy<HeroProxy>().GetHeroByID(saved.DeputyHeroId));

        Lead(Captain, Deputy);
        // Has to follow Lead, which ends with a suggestion of its own and would otherwise replace
        // the saved soldiers.
        if (saved != null)
            Soldiers.Take(saved.Soldiers.Values.Select(kind => ((int)kind.id, kind.num)));
    }

    public OpenPanelData Order { get; }

    /// <inheritdoc cref="OpenPanelData.Purpose"/>
    public TroopAttackType Purpose => Order.Purpose;

    public SoldierChoice Soldiers { get; } = new();

    public List<Hero> FreeHeroes { get; private set; } = [];

    public Hero? Captain { get; private set; }

    public Hero? Deputy { get; private set; }

    /// <summary>
    /// 0 stands for an empty place, here and in DeputyId.
    /// </summary>
    public int CaptainId => Captain?.config.hero_id ?? 0;

    public int DeputyId => Deputy?.config.hero_id ?? 0;

    /// <inheritdoc cref="OpenPanelData.Target"/>
    public LandObjDataBase? Target => Order.Target;

    public static bool IsExpedition => GameModeManager.Instance.CurGameMode == GameModeType.Expedition;

    private static TroopProxy Marches => Proxy<TroopProxy>();

    /// <summary>
    /// Without a captain the comparison with null is false, so there is no room either. Lead drops
    /// the deputy in that case.
    /// </summary>
    public static bool HasRoomForDeputy(Hero? captain) => captain?.star >= StarsForDeputy;

    /// <summary>New heroes get the soldiers that suit them and the target.</summary>
    public void Lead(Hero? captain, Hero? deputy)
    {
        (Captain, Deputy) = (captain, deputy != captain && HasRoomForDeputy(captain) ? deputy : null);
        // Limit and load factor are read from the heroes just set, and Suggest comes last so that
        // it finds the new limit, factor and offer.
        Soldiers.Limit = Limit();
        Soldiers.LoadFactor = ArmyFigures.LoadFactor(CaptainId, DeputyId);
        FindFreeSoldiers();
        Soldiers.Suggest();
    }

    public void FindFreeHeroes()
    {
        // Null becomes an empty list, so FreeHeroes can be counted and searched without a check.
        FreeHeroes = AvailableHelp.GetAvailableHero(Order.ExpeditionTroopIndex) ?? [];
        Recommend(FreeHeroes);
    }

    public void FindFreeSoldiers()
    {
        var free = IsExpedition
            ? Proxy<ExpeditionProxy>().GetAvailableSoldiers(Order.ExpeditionTroopIndex)
            : Marches.GetAvailableSoldiers();
        // Sorted before the offer, so that the soldiers are handed over in the order that suits
        // the purpose.
        SoldierProxy.SortSoldierDataByAttackType(free, Purpose);
        Soldiers.Offer(free);
    }

    /// <summary>Puts the heroes first who are best at what the march is for.</summary>
    public void Recommend(List<Hero> heroes)
    {
        PlayerExtendAttribute? gift = (Purpose, Target?.objectType) switch
        {
            (TroopAttackType.Collect, RssType.Farmland) => PlayerExtendAttribute.KExtendAttrkIncRateCollectFood,
            (TroopAttackType.Collect, RssType.Wood) => PlayerExtendAttribute.KExtendAttrkIncRateCollectWood,
            (TroopAttackType.Collect, RssType.Stone) => PlayerExtendAttribute.KExtendAttrkIncRateCollectStone,
            (TroopAttackType.Collect, RssType.Gold) => PlayerExtendAttribute.KExtendAttrkIncRateCollectGold,
            (TroopAttackType.Attack, RssType.Troop) => PlayerExtendAttribute.KExtendAttrkIncRateMarchArmyCapacity,
            (TroopAttackType.Attack, RssType.Monster) => PlayerExtendAttribute.KExtendAttrkIncRateHeroExp,
            _ => null,
        };
        // Sorts the list in place. Gathering or attacking without an attribute above leaves the
        // order as it was, and other purposes sort by power.
        if (gift != null)
            Proxy<HeroProxy>().SortByAttris(heroes, gift.Value);
        else if (Purpose is not (TroopAttackType.Collect or TroopAttackType.Attack))
            Proxy<HeroProxy>().SortHeros(heroes, SortType.Power);
    }

    /// <summary>The second of the free heroes, if each march that may still leave keeps a captain.</summary>
    private Hero? SpareHero() =>
        IsExpedition || FreeHeroes.Count > Marches.GetFreeSlots() ? FreeHeroes.ElementAtOrDefault(1) : null;

    /// <summary>
    /// The most soldiers that may march. With room for 800 under the hero, a rallyTroopNum of 500
    /// gives 500 and one of 1200 gives 800, while 0 means that no number was set. A common march
    /// ignores the number, and a new rally is also bound by the rally's capacity.
    /// </summary>
    private int Limit()
    {
        var ofHero = ArmyFigures.Capacity(CaptainId);
        return Order.type switch
        {
            OpenPanelType.None => 0,
            OpenPanelType.CreateRally => Math.Min(ofHero, ArmyFigures.RallyCapacity(CaptainId, DeputyId)),
            not OpenPanelType.Common when Order.rallyTroopNum != 0 => (int)Math.Clamp(Order.rallyTroopNum, 0, ofHero),
            _ => ofHero,
        };
    }
}
