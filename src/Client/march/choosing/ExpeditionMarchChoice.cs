/*
 * Fills in MarchChoice for expeditions: Offer takes the player's troops that have not failed, and
 * Go sends the chosen ones at an enemy or to the stored position. Enemy is looked up by id on each
 * read, and finding none is what makes the target a place. m_previewed holds the troops with a
 * preview on the map: ShowOnMap replaces it, UpdateTimer announces it again and Leave clears it.
 */
namespace Client;

/// <summary>Chooses which of the player's troops in an expedition go against an enemy, or to a place.</summary>
/// <param name="view">The pop-up.</param>
/// <param name="target">The enemy's id; for a place, one that no troop has.</param>
/// <param name="troops">Those of both sides, as they are at the time of the call.</param>
public sealed class ExpeditionMarchChoice(UI_Pop_ArmySelectView view, OpenPanelData target, Func<IEnumerable<ArmyData>> troops)
    : MarchChoice<ArmyData>(view, target)
{
    private const int SkillTipBelow = 2;

    private List<long> m_previewed = [];

    protected override int Limit => Offered.Count;

    private static TroopProxy Marches => Proxy<TroopProxy>();

    private ArmyData? Enemy => troops().FirstOrDefault(troop => troop.objectId == Target.id);

    public override void Open()
    {
        Notify(CmdConstant.ExpeditionShowArmySelectUI);
        View.m_UI_Item_ArmyQueueNew.SetVisible(false);
        // The base version is called on purpose: it fills the list that OnSelectAll needs, without
        // running Show before a troop has been picked.
        base.OnRefreshView();
        OnSelectAll(false);
    }

    public override void OnRefreshView()
    {
        base.OnRefreshView();
        Show();
    }

    public override void OnSelectAll(bool isOn)
    {
        // With the group forgotten, the base builds a new one, so switching the toggle on starts
        // from all troops that can join instead of the previous selection.
        ForgetGroup();
        base.OnSelectAll(isOn);
    }

    public override void UpdateTimer()
    {
        base.UpdateTimer();
        foreach (var id in m_previewed)
        {
            Notify(CmdConstant.ExpeditionSelectEnemyToMarch,
                new SelectEnemyToMarchPreviewParam { PlayerTroopObjectId = id, EnemyTroopObjectId = Target.id });
        }
    }

    public override void Go()
    {
        // The first troop in list order leads. State is tested again here, as a troop may have
        // failed since it was offered; against an enemy nothing is sent if either it or the leader
        // has failed.
        if (Chosen is [var leader, .. var rest])
        {
            var others = rest.FindAll(CanJoinGroup).ConvertAll(IdOf);
            var expedition = Proxy<ExpeditionProxy>();
            if (Enemy is not { } enemy)
                expedition.TroopMarchToSpace(leader.objectId, PosHelper.UnitV2ToClientUnitV3(Marches.GetTroopMoveSpacePos()), others);
            else if (CanJoinGroup(enemy) && CanJoinGroup(leader))
                expedition.TroopMarchToEnemy(leader.objectId, enemy.objectId, others);
        }

        UI.s_createMainTroops.Close();
    }

    public override void Leave()
    {
        Notify(CmdConstant.ExpeditionHideArmySelectUI);
        ClearPreviews(m_previewed);
    }

    protected override List<ArmyData> Offer() => [.. troops().Where(troop => troop.isPlayerHave && CanJoinGroup(troop))];

    protected override long IdOf(ArmyData march) => march.objectId;

    protected override bool CanJoinGroup(ArmyData march) => !TroopHelp.IsHaveState(march.armyStatus, ArmyStatus.FAILED_MARCH);

    protected override int SecondsFor(ArmyData march)
    {
        var place = Enemy is { } enemy ? PlaceOf(enemy) : Marches.GetTroopMoveSpacePos();
        var speed = ArmyFigures.Speed(SoldiersOf(march), march.heroId, march.viceId);
        return MarchRules.Seconds(PosHelper.ClientUnitToServerUnit(Vector2.Distance(PlaceOf(march), place)), 0, speed);

        // Takes the position of the game object where there is one, and Pos otherwise.
        static Vector2 PlaceOf(ArmyData troop) => troop.go.OrNull()?.Position.XZ() ?? troop.Pos;
    }

    protected override void ShowHead(UI_Item_ArmyQueueHeadView head, ArmyData march) =>
        head.Show(Proxy<HeroProxy>().GetHeroByID(march.heroId), march.armyStatus, march.troopNums, isGray: false);

    /// <summary>
    /// UpdateTimer calls this only when something is chosen, which is what makes chosen[0] valid.
    /// </summary>
    protected override void ShowPanel(List<ArmyData> chosen)
    {
        Panel.ShowLoad(chosen.Sum(march => (long)march.troopNums), 0,
            chosen.Sum(march => ArmyFigures.Load(SoldiersOf(march), march.heroId, march.viceId, RssType.None)));
        Panel.RefreshDifficultTip(TroopHelp.GetLandObjData(Target.id), chosen.Sum(army => SoldierInfos.Power(army.soldiers)));
        Panel.RefreshArmyDetail(
            IsMultMode ? null : Proxy<HeroProxy>().GetHeroByID(chosen[0].heroId), SoldierInfos.ByTemplate(chosen[0].soldiers), SkillTipBelow);
        Panel.OfferGo(IsMultMode ? null : SecondsFor(chosen[0]), isEnabled: true);
    }

    protected override void ShowOnMap()
    {
        var chosen = Chosen.ConvertAll(IdOf);
        // Clears only what was dropped: going from troops 1, 2, 3 to 2, 4 clears 1 and 3, and 4 is
        // announced by the UpdateTimer that Show runs next.
        ClearPreviews([.. m_previewed.Except(chosen)]);
        m_previewed = chosen;
    }

    /// <summary>
    /// Entries with the same key are added up first, 300 and 200 becoming 500, because ToDictionary
    /// throws on a duplicate.
    /// </summary>
    private static Dictionary<int, int> SoldiersOf(ArmyData march) =>
        SoldierInfos.ByTemplate(march.soldiers).AggregateBy(kind => kind.Key, 0, (sum, kind) => sum + (int)kind.Value).ToDictionary();

    private static void ClearPreviews(List<long> ids)
    {
        if (ids.Count > 0)
            Notify(CmdConstant.ExpeditionClearSelectEnemyToMarch, new ClearSelectTroopParam { TroopObjectIds = ids });
    }
}
