/*
 * Fills the pop-up over a selected rally and wires its command buttons. OnRallyTroopHud does the
 * full set-up and calls OnRallyUpdateTroopHud first, which can also be called alone to refresh
 * strength and rage. Taps run later through the closures made here: joining and scouting pass
 * checks before the order goes to FightHelper, while attacking and rallying go to it directly.
 */
namespace Client;

// The pop-up over a selected rally.
public static partial class HUDHelp
{
    private const string Unknown = "????";
    private const int AlreadyJoined = 730278;

    /// <summary>Its strength, which only allies see, and its rage while it fights.</summary>
    public static void OnRallyUpdateTroopHud(UI_Pop_WorldArmyCmdView? view, ArmyLandObjData? rally, RallyTroopsProxy rallies)
    {
        if (view == null || rally == null)
            return;

        // A routed march counts as 0 whatever armyCount still says, but only for those who may see
        // the number; others get the placeholder even then.
        var isRouted = TroopHelp.IsHaveState(rally.armyStatus, ArmyStatus.FAILED_MARCH);
        view.m_lbl_count_LanguageText.text = rally.isPlayerHave || rallies.isRallyTroopHaveGuid(rally.playerRid)
            ? ClientUtils.FormatComma(isRouted ? 0 : rally.armyCount)
            : Unknown;
        view.m_UI_Item_WorldArmyCmdAp.SetVisible(rally.state == ENMU_FORMATION_STATE.FIGHT);
    }

    /// <summary>Offers to join an ally's rally, and to scout, attack or rally against a stranger's.</summary>
    /// <param name="view">The pop-up.</param>
    /// <param name="rally">Its march.</param>
    /// <param name="rallies">The rallies that the player knows.</param>
    /// <param name="callback">Follows each command.</param>
    /// <param name="isHeadHud">Only the head is shown, without commands.</param>
    public static void OnRallyTroopHud(
        UI_Pop_WorldArmyCmdView? view, ArmyLandObjData? rally, RallyTroopsProxy rallies, Action? callback, bool isHeadHud = false)
    {
        if (view == null || rally == null)
            return;

        OnRallyUpdateTroopHud(view, rally, rallies);
        // The player's own rally is excluded here, so that own and allied never hold together; the
        // colour below and the button count rely on that.
        var isAllied = !rally.isPlayerHave && rallies.isRallyTroopHaveGuid(rally.playerRid);
        var color = rally.isPlayerHave ? colorGreen : isAllied ? colorBlue : GetTroopColor(GetTroopCampColor(rally));
        view.m_lbl_count_LanguageText.Color = view.m_lbl_playerName_LanguageText.Color = color;
        view.m_lbl_playerName_LanguageText.text = TroopNames.OfOwner(rally);
        view.m_UI_Model_CaptainHead.SetArmyRare(rally);

        // The player's own rally takes no commands.
        var bar = view.m_UI_Item_CMDBtns;
        bar.SetVisible(!isHeadHud && !rally.isPlayerHave);
        bar.SetBtnCount(isAllied ? 1 : 3);
        // Combining delegates accepts a null callback. The callback runs as soon as Join returns,
        // even if Join only showed a tip or stopped at a check.
        bar.m_UI_Model_CommandBtn0.Offer(RS.HudRally, (() => Join(rally, rallies)) + callback);
        bar.m_UI_Model_CommandBtn3.Offer(TroopHelp.GetTroopHudIcon(TroopHudIconType.Investigation), () => Scout(rally, callback));
        bar.m_UI_Model_CommandBtn4.Offer(
            TroopHelp.GetTroopHudIcon(TroopHudIconType.Attack), (() => FightHelper.Instance.Attack(rally.objectId)) + callback);
        bar.m_UI_Model_CommandBtn5.Offer(RS.HudRally, (() => FightHelper.Instance.Concentrate(rally.objectId)) + callback);
    }

    private static void Scout(ArmyLandObjData rally, Action? callback) => Proxy<ScoutProxy>().CheckScoutCondition(rally.objectId, () =>
    {
        FightHelper.Instance.Scout(rally.gameobject.OrNull()?.Position.XZ() ?? rally.GetMovePos(), rally.objectId);
        callback?.Invoke();
    });

    private static void Join(ArmyLandObjData rally, RallyTroopsProxy rallies)
    {
        // The tip ends the attempt. Otherwise the rally's details must hold a target, and both
        // checks must return true, before Go runs here; each check is also handed Go.
        if (rallies.IsRallyTroopAttackMe(rally.playerRid))
        {
            Tip.CreateTip(AlreadyJoined).Show();
        }
        else if (rallies.GetRallyDetailEntity(rally.playerRid)?.TargetData is { } target
            && rallies.IsWarFever_OnJoin(rally.objectId, Go, target)
            && rallies.IsLowLevelPeaceBuff(rally.objectId, Go))
        {
            Go();
        }

        void Go() => FightHelper.Instance.JoinRally(rally.objectId, rally.playerRid);
    }
}
