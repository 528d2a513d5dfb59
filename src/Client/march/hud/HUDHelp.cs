/*
 * Sorts a map object into the player's own, allied, hostile or neutral, and turns that camp into
 * colours for its labels, outlines and shadows. GetTroopCampColor makes the decision with
 * IsOfOwnAlliance and IsThreat, and Named looks the colours up. The class also colours soldier
 * bars and fills the pop-up of a selected rally, whose buttons lead to Join, Scout or FightHelper.
 * It keeps no state of its own: each answer is worked out from the proxies at the time of the
 * call, so a label must ask again after an alliance or a target changes.
 */
using Engine.UI;

namespace Client;

/// <summary>The colours in which the labels of the map tell friend from foe.</summary>
public static class HUDHelp
{
    /// <summary>
    /// Shares of the full number of soldiers. Each limit belongs to the worse colour, and BadlyHurt
    /// must stay the lower, because it is tested first.
    /// </summary>
    private const float BadlyHurt = 0.3f, Hurt = 0.7f;

    private const string Unknown = "????";
    private const int AlreadyJoined = 730278;

    public enum TroopCampColor
    {
        /// <summary>Of no concern to the player.</summary>
        White,

        /// <summary>Attacks the player or the alliance.</summary>
        Red,

        /// <summary>The player's own.</summary>
        Green,

        /// <summary>An ally's.</summary>
        Blue,
    }

    public static Color colorGreen => RS.green;

    public static Color colorWhite => RS.white;

    public static Color colorBlue => RS.blue;

    public static Color colorRed => RS.red;

    /// <summary>
    /// The first match wins, and the order matters: the player's own objects also belong to his
    /// alliance, so they must be tested before allies or they would turn blue. Without data or a
    /// player proxy the answer is white.
    /// </summary>
    public static TroopCampColor GetTroopCampColor(LandObjDataBase? data)
    {
        if (data == null || FindProxy<PlayerProxy>() is not { } player)
            return TroopCampColor.White;
        if (data is IEntityOwnerData owned && owned.PlayerRid == player.Rid)
            return TroopCampColor.Green;
        if (IsOfOwnAlliance(data))
            return TroopCampColor.Blue;

        // Only strangers get this far. One that marches on an ally's castle is red; one that
        // marches on another stranger's castle is white, unless an army of the player lists it in
        // AtkIdList.
        return IsThreat(data) ? TroopCampColor.Red : TroopCampColor.White;
    }

    public static Color GetTroopColor(TroopCampColor camp) => Named(camp switch
    {
        TroopCampColor.Red => ColorEnumType.LandObjName_Red,
        TroopCampColor.Green => ColorEnumType.LandObjName_Green,
        TroopCampColor.Blue => ColorEnumType.LandObjName_Blue,
        _ => ColorEnumType.LandObjName_White,
    });

    public static void SetTroopOutlineAndShadowColor(Outline? outline, Shadow? shadow, TroopCampColor camp)
    {
        // Uses the darker-edge set of names, apart from those of the label text, so a new camp
        // needs an entry in both switches. Either component may be null and is then skipped.
        var color = Named(camp switch
        {
            TroopCampColor.Red => ColorEnumType.LandObjNameOutLineAndShadow_Red,
            TroopCampColor.Green => ColorEnumType.LandObjNameOutLineAndShadow_Green,
            TroopCampColor.Blue => ColorEnumType.LandObjNameOutLineAndShadow_Blue,
            _ => ColorEnumType.LandObjNameOutLineAndShadow_White,
        });
        outline?.EffectColor = color;
        shadow?.EffectColor = color;
    }

    /// <summary>
    /// Cities are coloured by owner and alliance alone. IsThreat is not asked, so a stranger's city
    /// stays white and is never red.
    /// </summary>
    public static Color GetCityColor(CastleLandObjData city)
    {
        if (city.playerRid == Proxy<PlayerProxy>().Rid)
            return colorGreen;
        return IsOfOwnAlliance(city) ? colorBlue : colorWhite;
    }

    /// <summary>Fills a bar of soldiers, which turns yellow and then red as they fall.</summary>
    public static void SetBloodProgress(Slider slider, Image bar, long maxValue, long value)
    {
        (slider.MaxValue, slider.Value) = (maxValue, value);
        // The cast keeps the fraction, which whole-number division would drop. Of 1000 soldiers,
        // 250 give 0.25 and red, 600 give 0.6 and yellow, 800 give 0.8 and white. With 0 of 0 the
        // result is NaN, which matches neither limit, so the bar is white.
        bar.Color = ((float)value / maxValue) switch
        {
            <= BadlyHurt => Named(ColorEnumType.BloodRed),
            <= Hurt => Named(ColorEnumType.BloodYellow),
            _ => Color.White,
        };
    }

    /// <summary>Its strength, which only allies see, and its rage while it fights.</summary>
    public static void OnRallyUpdateTroopHud(UI_Pop_WorldArmyCmdView? view, ArmyLandObjData? rally, RallyTroopsProxy rallies)
    {
        if (view == null || rally == null)
            return;

        var isRouted = TroopHelp.IsHaveState(rally.armyStatus, ArmyStatus.FAILED_MARCH);
        // The number is read from the rally at each call, so this method has to run again whenever
        // armyCount or the status changes.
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
        var isAllied = !rally.isPlayerHave && rallies.isRallyTroopHaveGuid(rally.playerRid);
        // A rally that is neither own nor known to the proxy as allied still goes through the camp
        // test, which can make it blue by alliance, red by its target, or white.
        var color = rally.isPlayerHave ? colorGreen : isAllied ? colorBlue : GetTroopColor(GetTroopCampColor(rally));
        view.m_lbl_count_LanguageText.Color = view.m_lbl_playerName_LanguageText.Color = color;
        view.m_lbl_playerName_LanguageText.text = TroopNames.OfOwner(rally);
        view.m_UI_Model_CaptainHead.SetArmyRare(rally);

        // The player's own rally takes no commands.
        var bar = view.m_UI_Item_CMDBtns;
        bar.SetVisible(!isHeadHud && !rally.isPlayerHave);
        // Layout 1 holds only button 0, and layout 3 holds buttons 3 to 5. All four are filled
        // below regardless, since those of the other layout are hidden.
        bar.SetBtnCount(isAllied ? 1 : 3);
        bar.m_UI_Model_CommandBtn0.Offer(RS.HudRally, (() => Join(rally, rallies)) + callback);
        // Scout takes the callback itself instead of having it appended, so that it follows the
        // order to scout and not merely the start of the check.
        bar.m_UI_Model_CommandBtn3.Offer(TroopHelp.GetTroopHudIcon(TroopHudIconType.Investigation), () => Scout(rally, callback));
        bar.m_UI_Model_CommandBtn4.Offer(
            TroopHelp.GetTroopHudIcon(TroopHudIconType.Attack), (() => FightHelper.Instance.Attack(rally.objectId)) + callback);
        bar.m_UI_Model_CommandBtn5.Offer(RS.HudRally, (() => FightHelper.Instance.Concentrate(rally.objectId)) + callback);
    }

    /// <summary>
    /// Falls back to white while there is no ColorHelper, so labels can be coloured before it
    /// exists.
    /// </summary>
    private static Color Named(ColorEnumType name) => ColorHelper.Instance?.GetColor(name) ?? Color.White;

    /// <summary>
    /// An id of 0 means no alliance. It is ruled out first, or a player without one would count
    /// every other object without one as an ally.
    /// </summary>
    private static bool IsOfOwnAlliance(LandObjDataBase data) =>
        Proxy<PlayerProxy>().GuildId is not 0 and var alliance && TroopDataHelp.GetGuildId(data) == alliance;

    private static bool IsThreat(LandObjDataBase data)
    {
        var player = Proxy<PlayerProxy>();
        // A rally is judged by the alliance of its target alone and returns here; the tests below
        // do not apply to it. Without march info or a target it is no threat.
        if (data is ArmyLandObjData { isRally: true })
            return Proxy<RallyTroopsProxy>().GetGuildMarchInfo(data.objectId)?.TargetData is { } rallied
                && (long)rallied.GuildId == player.GuildId;
        // Being listed by one of the player's armies is enough, whatever the object's own target
        // is.
        if (Proxy<TroopProxy>().GetPlayerArmys().Exists(army => army.AtkIdList.Contains(data.objectId)))
            return true;

        // On its way it has no enemy yet, only an order.
        var targetId = TroopDataHelp.GetTargetId(data) is not 0 and var enemy ? enemy : TroopDataHelp.GetMarchTargetId(data);
        // Hostile means that the target is the player's or an ally's. Armies and land-claiming
        // buildings are compared by alliance, castles and resource sites by their owner's
        // membership. A target that is not found, or of another kind, matches no case and gives
        // false.
        return TroopHelp.GetLandObjData(targetId) switch
        {
            ArmyLandObjData army => army.playerRid == player.Rid || IsOfOwnAlliance(army),
            OwnedLandObjData place and (CastleLandObjData or RssCollectLandObjData) =>
                place.playerRid == player.Rid || Proxy<AllianceProxy>().IsGuildMember(place.playerRid),
            { ClaimsLand: true } building => IsOfOwnAlliance(building),
            _ => false,
        };
    }

    private static void Scout(ArmyLandObjData rally, Action? callback) => Proxy<ScoutProxy>().CheckScoutCondition(rally.objectId, () =>
    {
        // Aims at where the march is drawn; without a live object on the map, its computed
        // position is used.
        FightHelper.Instance.Scout(rally.gameobject.OrNull()?.Position.XZ() ?? rally.GetMovePos(), rally.objectId);
        callback?.Invoke();
    });

    private static void Join(ArmyLandObjData rally, RallyTroopsProxy rallies)
    {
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

        // Shared by the direct path and by both checks, which receive it as an argument. It sends
        // the order without testing anything itself.
        void Go() => FightHelper.Instance.JoinRally(rally.objectId, rally.playerRid);
    }
}
