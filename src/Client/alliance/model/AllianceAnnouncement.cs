namespace Client;

/// <summary>The tip that carries news of the alliance under its flag.</summary>
public static class AllianceAnnouncement
{
    private const string Template = "UI_Common_Aggregation";

    /// <summary>An empty text shows nothing.</summary>
    public static void Show(string? text)
    {
        if (!string.IsNullOrEmpty(text))
            Tip.CreateTip(new Tip.OtherAssetData(Template, go => Fill(go, text))).Show();
    }

    private static void Fill(SceneObject go, string text)
    {
        var view = MonoHelper.GetOrAddHotFixViewComponent<UI_Common_AggregationView>(go);
        view.m_lbl_message_LanguageText.text = text;
        // Later(shared): "img_bg/UI_Model_GuildFlag" draws GetGuild().GuildIcon of AllianceProxy, or its picture for no alliance.
    }
}
