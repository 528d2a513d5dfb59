/*
 * Shows a message in a tip built from a named asset for 2.5 seconds; Show passes Tip a callback,
 * through which Fill writes the text and the player's own alliance flag into the created object.
 */
namespace Client;

/// <summary>The tip that carries news of the alliance under its flag.</summary>
public static class AllianceAnnouncement
{
    private const string Template = "UI_Common_Aggregation";
    private const float Seconds = 2.5f;

    /// <summary>An empty text shows nothing.</summary>
    public static void Show(string? text)
    {
        if (!string.IsNullOrEmpty(text))
            Tip.CreateTip(new Tip.OtherAssetData(Template, go => Fill(go, text), Seconds)).Show();
    }

    private static void Fill(SceneObject go, string text)
    {
        var view = MonoHelper.GetOrAddHotFixViewComponent<UI_Common_AggregationView>(go);
        view.m_lbl_message_LanguageText.text = text;
        var (flag, guild) = (view.m_UI_Model_GuildFlag, Proxy<AllianceProxy>().GetGuild());
        // Without an alliance this image stands in for the flag, and setData is not called.
        flag.m_img_flag_noali_PolygonImage.Object.Active = guild == null;
        if (guild != null)
            flag.setData(guild.GuildIcon);
    }
}
