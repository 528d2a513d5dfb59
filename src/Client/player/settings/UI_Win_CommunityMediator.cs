namespace Client;

/// <summary>A button for each of the community's pages that exists in the player's language.</summary>
public sealed class UI_Win_CommunityMediator(SceneObject go) : WindowMediator<UI_Win_CommunityView>(go)
{
    /// <summary>Those that are on offer in the player's language. A page that names no languages is there in all of them.</summary>
    internal static List<SnsEntranceDefine> Pages() =>
    [
        .. Data.All<SnsEntranceDefine>().Where(page =>
            page.order > 0 && (page.ActiveLanguage.Count == 0 || page.ActiveLanguage.Contains(LanguageUtils.GetLanguage()))),
    ];

    protected override void BindUIData()
    {
        var pages = Pages();
        view.m_UI_Item_PlayerDataBtn.Repeat(pages.Count, (button, i) => button.SetPage(pages[i]));
    }

    protected override void BindUIEvent() => view.m_UI_Model_Window_Type1.setCloseHandle(Close);
}
