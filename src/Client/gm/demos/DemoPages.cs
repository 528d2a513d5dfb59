namespace Client;

/// <summary>Six coloured pages, each with a list of its own, for the windows that try the controls.</summary>
internal static class DemoPages
{
    private const int Count = 6;

    private static readonly Color[] s_colors = [new(0.5f, 0.5f, 0.5f), new(1, 0.92f, 0.016f), Color.Green, Color.Blue];

    public static void Fill(PageView pages)
    {
        var names = pages.ItemPrefabDataList;
        ClientUtils.PreLoadRes<SceneObject>(pages.Object, names, templates =>
        {
            pages.SetInitData(templates, new PageView.FuncTab { ItemEnter = page => Show(pages, page) });
            pages.FillContent(Count);
        });
    }

    private static void Show(PageView pages, PageView.ListItem page)
    {
        var view = page.go!.ViewAs<ItemPageViewView>();

        // Drags across the page's own list move the pages.
        view.m_sv_list_view_ListView.SetParentView(pages);
        view.m_sv_list_view_ListView.SetParent(pages.Get<Engine.UI.ScrollRect>());
        view.m_img_bg_PolygonImage.Color = s_colors[page.index % s_colors.Length];
        view.m_lbl_text_LanguageText.text = $"{page.index}";
    }
}
