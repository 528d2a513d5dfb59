/*
 * Adds to the formation panel what a march needs: side colours, a selected look with name plate
 * and count, and its stance towards the enemy. FindEnemy runs on each position update and also
 * stores targetId and stanceAngle; StanceLayers reads these and writes stanceLayer back, which
 * StanceOffset turns into distance. The selected state is kept in m_isSelectStatus and applied by
 * ShowSelected, also from Fill when the panel arrives.
 */
namespace Client;

/// <summary>The fight panel of a march. While the march is selected, it also tells its owner and its soldiers.</summary>
public sealed class PlayerFightUiHudView : FormationFightHudView
{
    private const int StanceMaxLayer = 2;

    /// <summary>In client units.</summary>
    private const float StanceStep = 5;

    private bool m_isSelectStatus;

    /// <summary>Whom it fights.</summary>
    public long targetId { get; private set; }

    /// <summary>Its bearing as seen from its enemy, in degrees from +z towards +x.</summary>
    public float stanceAngle { get; private set; }

    /// <summary>Its rank among the marches that fight the same enemy from the same side.</summary>
    public int stanceLayer { get; set; }

    /// <summary>
    /// Ranks 0, 1 and 2 give 0, 5 and 10; a higher rank also gives 10, so later marches share the
    /// farthest place.
    /// </summary>
    protected override float StanceOffset => StanceStep * Math.Min(stanceLayer, StanceMaxLayer);

    private ArmyLandObjData Army => (ArmyLandObjData)Fighter;

    public void Create(ArmyLandObjData army, SceneObject formation) => Create(army, formation, "FightTroop");

    public void UpdateUIColorInfo()
    {
        var isLedByAnother = Army.isRally && Army.playerRid != Proxy<PlayerProxy>().Rid;
        // Green is for a march of the player's own, also a rally he leads. Blue is for a rally
        // that he takes part in but another leads. GuideLimits decides for the rest.
        var camp = Army.isPlayerHave && !isLedByAnother ? HUDHelp.TroopCampColor.Green
            : Army.isPlayerHave ? HUDHelp.TroopCampColor.Blue
            : GuideLimits.CampOf(Army);
        ShowSide(camp, UI_Model_CaptainHead_SubView.GetArmyRare(Army));
        View?.m_lbl_playerName_LanguageText.Color = View.m_lbl_count_LanguageText.Color = HUDHelp.GetTroopColor(camp);
    }

    public void ShowFightStatus() => ShowSelected(true);

    public void CloseOtherTroopHudView() => ShowSelected(false);

    public void RefreshFightNum()
    {
        if (m_isSelectStatus && Army.isRally)
            HUDHelp.OnRallyUpdateTroopHud(View, Army, Proxy<RallyTroopsProxy>());
        else if (m_isSelectStatus)
            View?.m_lbl_count_LanguageText.text = ClientUtils.FormatComma(Army.armyCount);
        // Comes after the texts are set, so that the plate is fitted to the new ones.
        View?.FitNamePlate();
    }

    public void OpenRallyTroopHUDView() => HUDHelp.OnRallyTroopHud(View, Army, Proxy<RallyTroopsProxy>(), null, isHeadHud: true);

    protected override void Fill(UI_Pop_WorldArmyCmdView view)
    {
        UpdateUIColorInfo();
        view.m_lbl_FightPlayerName_LanguageText.text = view.m_lbl_playerName_LanguageText.text = TroopNames.OfLeader(Army);
        ShowSelected(m_isSelectStatus);
        view.m_btn_captainHead_GameButton.OnClick(() =>
        {
            if (TroopNames.IsExpedition)
                Notify(CmdConstant.ExpeditionSelectTroopByUI, TroopId);
            else
                Notify(CmdConstant.TouchTroopSelectByFightHudIcon, TroopId);
        });
    }

    protected override Vector3? FindEnemy()
    {
        Vector3 place;
        // The march's own attack target comes first, then whoever attacks it, and last the base
        // lookup by TargetId. That last way leaves targetId and stanceAngle as they were.
        if (TroopHelp.GetLandObjData(Army.AttackId) is { } enemy)
            (targetId, place) = (enemy.objectId, FightAnchor.GetTargetGameObject(enemy.objectId, out _)?.Position ?? enemy.Pos.Value);
        else if (WorldMapLogicMgr.Instance.TroopMgr is { } troops && troops.GetAttackerPos(TroopId, out var attacker, out place))
            targetId = attacker;
        else
            return base.FindEnemy();

        // The direction is reversed to look from the enemy. If the enemy is due +x of the march,
        // the march lies towards -x and the angle is 270.
        stanceAngle = Common.GetAngle360(Vector3.UnitZ, -Towards(place));
        return place;
    }

    protected override void OnSoldiersChanged() => RefreshFightNum();

    /// <summary>A selected head keeps its size: it would grow over its own plate.</summary>
    protected override void ShowHeadStatus(BattleUIType type)
    {
        if (type != BattleUIType.BattleUI_HeadChangeScale || !m_isSelectStatus)
            base.ShowHeadStatus(type);
    }

    private void ShowSelected(bool isSelected)
    {
        // Stored before the check, so that a selection made before the panel arrives is not lost:
        // Fill applies it.
        m_isSelectStatus = isSelected;
        if (!IsFighting)
            return;

        View?.m_pl_namebg_PolygonImage.SetVisible(isSelected);
        View?.m_lbl_FightPlayerName_LanguageText.SetVisible(!isSelected);
        RefreshFightNum();
    }
}
