/*
 * Describes the sample windows as UIInfo values and offers helpers for the invitation, an alert
 * and a tip. The order of Frames matters twice: the hub pairs its frame buttons with the entries
 * by position, and the shared content opens the entry after its own. Invite registers the proxies
 * it needs, shows the real invitation window and sends a made-up search result to it.
 */
using SprotoType;

namespace Client;

/// <summary>The windows of "Game samples": a hub, and one window in each frame. The game itself never opens them.</summary>
public static class SampleWindows
{
    /// <summary>
    /// Kept out of Frames, so the chain of next buttons doesn't lead through the hub.
    /// </summary>
    public static readonly UIInfo Hub = new(UI_Sample_HubView.VIEW_NAME, typeof(UI_Sample_HubView), UI.s_popWin);

    /// <summary>Five ordinary windows, then two pop-ups. Each opens the next.</summary>
    public static readonly UIInfo[] Frames =
    [
        new(UI_Sample_Type1View.VIEW_NAME, typeof(UI_Sample_Type1View), UI.s_popWin, EnumMaskStatus.kOnlyShow),
        new(UI_Sample_Type2View.VIEW_NAME, typeof(UI_Sample_Type2View), UI.s_popWin, EnumMaskStatus.kOnlyShow),
        new(UI_Sample_Type3View.VIEW_NAME, typeof(UI_Sample_Type3View), UI.s_popWin, EnumMaskStatus.kTouchClose),
        new(UI_Sample_Type4View.VIEW_NAME, typeof(UI_Sample_Type4View), UI.s_popWin, EnumMaskStatus.kTouchClose),
        new(UI_Sample_Type5View.VIEW_NAME, typeof(UI_Sample_Type5View), UI.s_popWin, EnumMaskStatus.kTouchClose),
        new(UI_Sample_MidView.VIEW_NAME, typeof(UI_Sample_MidView), UI.s_popWinPop, EnumMaskStatus.kTouchClose),
        new(UI_Sample_SmallView.VIEW_NAME, typeof(UI_Sample_SmallView), UI.s_popWinPop, EnumMaskStatus.kTouchClose),
    ];

    /// <summary>
    /// This and the windows below belong to the game's own views. They have no place in Frames
    /// either, so each needs its own button in the hub.
    /// </summary>
    public static readonly UIInfo HeroIntroduction =
        new(UI_Hero_RareView.VIEW_NAME, typeof(UI_Hero_RareView), UI.s_popWin, EnumMaskStatus.kTouchClose);

    public static readonly UIInfo Collection =
        new(UI_Win_GuildCollectionView.VIEW_NAME, typeof(UI_Win_GuildCollectionView), UI.s_popWin, EnumMaskStatus.kTouchClose);

    public static readonly UIInfo Reinforce =
        new(UI_Win_ReinforceView.VIEW_NAME, typeof(UI_Win_ReinforceView), UI.s_popWin, EnumMaskStatus.kTouchClose);

    public static readonly UIInfo Fortress =
        new(UI_Win_GuildFortressView.VIEW_NAME, typeof(UI_Win_GuildFortressView), UI.s_popWin, EnumMaskStatus.kTouchClose);

    /// <summary>
    /// Goes into s_popWinPop like the two pop-ups at the end of Frames, while the three windows
    /// above it use s_popWin.
    /// </summary>
    public static readonly UIInfo SearchById =
        new(UI_Win_SearchFriendView.VIEW_NAME, typeof(UI_Win_SearchFriendView), UI.s_popWinPop, EnumMaskStatus.kTouchClose);

    /// <summary>With the players that its search would find, if anybody answered it.</summary>
    internal static void Invite()
    {
        // Each proxy is registered only if it is missing, so one that already holds data isn't
        // replaced.
        if (FindProxy<PlayerProxy>() == null)
            AppFacade.GetInstance().RegisterProxy(new PlayerProxy());
        if (FindProxy<AllianceProxy>() == null)
            AppFacade.GetInstance().RegisterProxy(new AllianceProxy());
        // The result is sent from the show callback rather than before Show, as a notification
        // reaches only those who listen at that moment. The three players differ on purpose: the
        // first has no alliance data, the second has guildInvite set, and the third carries an
        // alliance id and tag.
        UI.s_AllianceInvite.Show(callback: () => AppFacade.GetInstance().SendNotification(Role_QueryRoleByParam.TagName, new Role_QueryRoleByParam.response
        {
            roles =
            [
                new() { rid = 1, name = "Wren Ashford", headId = 1, level = 12, country = 101, combatPower = 128_430 },
                new() { rid = 2, name = "Corvin Hale", headId = 2, level = 7, country = 102, combatPower = 41_200, guildInvite = true },
                new() { rid = 3, name = "Dagny Elm", headId = 3, level = 4, country = 103, combatPower = 9_800, guildId = 5, guildAbbName = "ELM" },
            ],
        }));
    }

    /// <summary>
    /// Returned without buttons and not yet shown: the caller adds the buttons it wants and then
    /// calls Show.
    /// </summary>
    internal static Alert Question() => Alert.CreateAlert(1910003);

    /// <summary>
    /// Also not shown yet, so that the caller can choose a style first.
    /// </summary>
    internal static Tip Remark() => Tip.CreateTip(1910004);
}
