/*
 * Draws one row of the help list and cross-fades its two labels, the count of helps and the time
 * saved. The window calls Show whenever it fills the row and FadeTo at each flip, and both end in
 * SetOpacity, which alone decides what the labels show.
 */
using Engine.Typography;
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>A request for help. The player's own tells in turn how often he has been helped and what that has saved.</summary>
public partial class UI_Item_GuildHelpItemView
{
    private const int BuildingText = 730010, ResearchText = 730009, HealingText = 730011, TimeSavedText = 730016, CountText = 181104;
    private const float FadeSeconds = 0.75f;

    private Timer? m_fade;

    /// <summary>
    /// Set by Show; the window reads it to fade only the player's own rows.
    /// </summary>
    public bool IsOwn { get; private set; }

    public void Show(GuildAssistPlayerDetail request, bool showsTimeSaved)
    {
        var (data, item) = (request.Data, request.Data.Items);
        // The member may be unknown. The name then comes from the request, and the head is loaded
        // with null.
        var member = Proxy<AllianceProxy>().GetGuildMember((long)request.PlayerId);
        IsOwn = (long)request.PlayerId == Proxy<PlayerProxy>().Rid;
        m_img_bgmy_PolygonImage.SetVisible(IsOwn);
        m_img_bgNomal_PolygonImage.SetVisible(!IsOwn);
        m_lbl_name_LanguageText.text = RichText.Escape(member?.Name ?? request.PlayerName);
        m_UI_PlayerHead.LoadPlayerIcon2(member?.Head);
        m_lbl_desc_LanguageText.text = Describe(item);
        // A limit of 0 shows a full bar and avoids dividing by zero. The cast keeps the fraction:
        // 3 of 10 gives 0.3, not 0.
        m_pb_rogressBar_GameSlider.Value = data.MaxTimes == 0 ? 1 : (float)data.HelpCounts / data.MaxTimes;
        m_lbl_time_LanguageText.Set(TimeSavedText, ClientUtils.FormatTimeTroop((int)item.TotalReduceTime));
        m_lbl_helpTime_LanguageText.Set(CountText, data.HelpCounts, data.MaxTimes);
        // A fade still running from before would overwrite the opacity set next.
        m_fade?.Cancel();
        SetOpacity(IsOwn && showsTimeSaved ? 1 : 0);
    }

    /// <summary>One label fades out, then the other in.</summary>
    public void FadeTo(bool showsTimeSaved) => m_fade = Timer.Start(2 * FadeSeconds, null, elapsed =>
    {
        // The fade lasts 1.5 seconds; the clamp keeps a late last step from passing 1.
        var share = Math.Clamp((float)elapsed / (2 * FadeSeconds), 0, 1);
        SetOpacity(showsTimeSaved ? share : 1 - share);
    }, owner: gameObject);

    private static string Describe(GuildAssistItem item) => item.Type switch
    {
        AssistType.KAssistTypeBuilding when Data.Find<CityBuildingDefine>((int)item.Param) is { } building =>
            Text(BuildingText, Text(building.l_nameId), item.Level),
        AssistType.KAssistTypeScience when Proxy<ResearchProxy>().GetTechnologyByLevel((int)item.Id, 1) is { } technology =>
            Text(ResearchText, Proxy<ResearchProxy>().LooksOf(technology).Name, item.Level),
        AssistType.KAssistTypeCure => Text(HealingText),
        _ => "",
    };

    /// <summary>From 0, where only the count of helps shows, to 1, where only the time saved does.</summary>
    private void SetOpacity(float share)
    {
        // At a share of 0.25 the count has opacity 0.5 and the time -0.5, which hides it; at 0.5
        // both are hidden; at 0.75 the time has 0.5.
        Paint(m_lbl_time_LanguageText, (2 * share) - 1);
        Paint(m_lbl_helpTime_LanguageText, 1 - (2 * share));

        static void Paint(Text label, float opacity)
        {
            label.SetVisible(opacity > 0);
            label.Color = label.Color with { A = Math.Max(0, opacity) };
        }
    }
}
