/*
 * Draws one warning, either as a row of the list or as the head of the details. Refresh remembers
 * the warning, shows the panel for an army or for a caravan, and works out the arrival time; after
 * that ShowTime alone is enough to keep the countdown going. The view itself decides nothing about
 * clicks: its owner clears the old listeners and adds its own after each Refresh.
 */
using Engine.UI;
using static Client.WarWarningType;

namespace Client;

/// <summary>A warning: who comes, to what, and when.</summary>
public partial class UI_Item_WarnInfo_SubView
{
    private const int SoldiersText = 200037, LoadText = 184004;

    /// <summary>
    /// Null until the first Refresh; the countdown then shows zero and the location is the origin.
    /// </summary>
    private WarWarningData? m_info;

    public static int GetNameLangugeId(WarWarningType type, bool isRally) => type switch
    {
        Scout => 200033,
        War => isRally ? 200112 : 610027,
        Reinforce => 610028,
        Transport => 184036,
        _ => 0,
    };

    /// <param name="info">The warning.</param>
    /// <param name="isDetail">It heads the warning's details, and so opens nothing.</param>
    public void Refresh(WarWarningData info, bool isDetail)
    {
        m_info = info;
        // Scouts and caravans have no army data, and the comparison with true turns that null into
        // false.
        var isRally = info.WarData?.IsRally == true;
        ClientUtils.LoadSprite(
            m_UI_Model_Warning.m_UI_Model_Warning_PolygonImage, WarWarningProxy.GetWarningSkinName(info.WarningType, isRally));
        m_img_ignore_PolygonImage.SetVisible(info.IsShied);
        m_pl_mes.SetVisible(info.WarningType != Transport);
        m_pl_mes2.SetVisible(info.WarningType == Transport);
        // The arrow promises details, which a scout does not have and which are already open when
        // this view heads them.
        m_img_arrow_PolygonImage.SetVisible(info.WarningType != Scout && !isDetail);
        if (info.WarningType == Transport)
            ShowCaravan(info);
        else
            ShowArmy(info, isRally);

        m_UI_Model_Link.SetLinkText(WarnTarget.NameOf(info));
        // Worked out at each refresh, since the target may have moved, and before ShowTime, which
        // reads the result.
        info.CalculateArrivalTime();
        ShowTime();
    }

    /// <summary>The countdown; it stays at zero.</summary>
    public void ShowTime() => m_lbl_time_LanguageText.text =
        ClientUtils.FormatTimeSplit((int)Math.Clamp((m_info?.ArrivalTime ?? 0) - ServerNow, 0, int.MaxValue));

    /// <summary>
    /// Looks the target up at the moment of the call, so a moving target gives its present place.
    /// </summary>
    public Vector3 GetLocationPosition() => m_info == null ? Vector3.Zero : WarnTarget.PlaceOf(m_info);

    public void SetShowDetailButtonInteractable(bool isUsable) => m_pl_rect_GameButton.SetInteractable(isUsable);

    /// <summary>
    /// To be called before listeners are added to a view that is used again, or a click could still
    /// act on the warning it showed before.
    /// </summary>
    public void RemoveAllClickListener()
    {
        m_btn_ignore_GameButton.OnClick(null);
        m_UI_Model_Link.RemoveAllClickEvent();
        m_pl_rect_GameButton.OnClick(null);
    }

    public void AddIgnoreButtonListener(Action action) => m_btn_ignore_GameButton.OnClick(action);

    public void AddShowDetailButtonListener(Action action) => m_pl_rect_GameButton.OnClick(action);

    public void AddLocationTargetButtonListener(Action action) => m_UI_Model_Link.OnClick(action);

    /// <summary>
    /// Shared with the details view. A hero id of 0 means an empty post, so the head is hidden and
    /// SetHero is not called with it.
    /// </summary>
    internal static void ShowCaptain(UI_Model_CaptainHead_SubView head, int hero, int level)
    {
        head.SetVisible(hero != 0);
        if (hero != 0)
            head.SetHero(hero, level);
    }

    private void ShowArmy(WarWarningData info, bool isRally)
    {
        // The guild's short name goes in brackets before the player's, as in "[ABC]Name". A
        // scout's warning carries no guild, so it shows the bare player name rather than empty
        // brackets.
        var name = info.GuildShortName == "" ? info.PlayerName : $"[{info.GuildShortName}]{info.PlayerName}";
        m_lbl_name_LanguageText.Set(GetNameLangugeId(info.WarningType, isRally), name);
        m_pl_view.SetVisible(info.WarningType != Scout);
        ShowCaptain(m_UI_Model_CapHeadMain, info.WarData?.Hero1ID ?? 0, info.WarData?.Hero1Level ?? 0);
        ShowCaptain(m_UI_Model_CapHeadSub, info.WarData?.Hero2ID ?? 0, info.WarData?.Hero2Level ?? 0);
        m_lbl_count_LanguageText.Set(SoldiersText, ClientUtils.FormatComma(WarWarningProxy.GetSoldierCount(info)));
    }

    private void ShowCaravan(WarWarningData info)
    {
        m_lbl_name2_LanguageText.Set(GetNameLangugeId(Transport, isRally: false), $"[{info.GuildShortName}]{info.PlayerName}");
        // A caravan without details counts as carrying 0.
        m_lbl_count2_LanguageText.Set(LoadText, ClientUtils.FormatComma(info.TransportData?.ResourceData.Sum(load => load.Count) ?? 0));
        ClientUtils.LoadSprite(m_img_char_PolygonImage, Data.Config.transportIcon);
    }
}
