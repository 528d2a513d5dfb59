namespace Client;

/// <summary>A button for each of the community's pages that exists in the player's language.</summary>
public sealed class UI_Win_CommunityMediator(SceneObject go) : WindowMediator<UI_Win_CommunityView>(go)
{
    protected override void BindUIData()
    {
        var language = LanguageUtils.GetLanguage();
        var pages = Data.All<SnsEntranceDefine>().Where(page => page.order > 0 && page.ActiveLanguage.Contains(language)).ToList();
        view.m_UI_Item_PlayerDataBtn.Repeat(pages.Count, (button, i) => InitButton(button, pages[i]));
    }

    protected override void BindUIEvent() => view.m_UI_Model_Window_Type1.setCloseHandle(Close);

    private static void InitButton(UI_Item_PlayerDataBtn_SubView button, SnsEntranceDefine page)
    {
        ClientUtils.LoadSprite(button.m_btn_btn_PolygonImage, page.icon);
        button.m_lbl_Text_LanguageText.Set(page.nameID);
        button.AddClickEvent(() => LocalPages.Visit(HotfixUtil.getLanguageLink(page.hyperlink)));
    }
}
