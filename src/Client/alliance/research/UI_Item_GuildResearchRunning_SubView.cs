/*
 * Shows the technology under research by its first-level row, and hides itself if no end time is
 * set or that row does not exist.
 */
namespace Client;

/// <summary>The alliance's running research with its countdown.</summary>
public partial class UI_Item_GuildResearchRunning_SubView
{
    private const int TimeLeftText = 733208;

    /// <summary>Hides itself while nothing is under research.</summary>
    /// <returns>Whether it is shown.</returns>
    public bool Show()
    {
        var research = Proxy<AllianceResarchProxy>();
        var (start, end) = (research.GetTechBeginTime(), research.GetTechEndTime());
        var technology = end > 0 ? research.GetTechnologyByLevel(research.GetCrrTechnologying(), 1) : null;
        this.SetVisible(technology != null);
        if (technology == null)
            return false;

        m_lbl_spName_LanguageText.Set(technology.l_nameID);
        ClientUtils.LoadSprite(m_img_spIcon_PolygonImage, technology.icon);
        m_lbl_spTimeLeft_LanguageText.CountDownTo(end, done: null, left =>
        {
            // With start 100, end 300 and 50 left, the bar stands at 1 - 50/200 = 0.75. Max keeps
            // equal times from dividing by zero.
            m_pb_spBar_GameSlider.Value = 1 - (left / (float)Math.Max(1, end - start));
            return Text(TimeLeftText, ClientUtils.FormatTimeSplit((int)left));
        });
        return true;
    }
}
