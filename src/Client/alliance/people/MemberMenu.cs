using Engine.UI;

namespace Client;

/// <summary>The bubble beside a member that offers what can be done about them.</summary>
internal sealed class MemberMenu(SceneObject window)
{
    private const string Template = "UI_Pop_GuildMemTip";

    private HelpTip? m_tip;
    private SceneObject? m_anchor;

    /// <param name="anchor">The bubble points at it.</param>
    /// <param name="offer">Shows the buttons that apply.</param>
    public void Open(SceneObject anchor, Action<UI_Pop_GuildMemTipView> offer) =>
        CoreUtils.assetService.Instantiate(Template, menu =>
        {
            if (window.IsMissing() || anchor.IsMissing())
            {
                CoreUtils.assetService.Destroy(menu);
                return;
            }

            m_anchor = anchor;
            var view = menu.ViewAs<UI_Pop_GuildMemTipView>();
            foreach (var button in ButtonsOf(view))
                button.SetVisible(false);
            offer(view);
            LayOut(view);
            m_tip = HelpTip.CreateTip(menu, view.m_pl_bg_GridLayoutGroup.Object.Rect()!.Rect.Size, anchor.Rect()!).SetAutoFilter(true)
                .SetHeightBorder(FootOf(anchor), Screen.Height).Show();
        });

    public void Close()
    {
        m_tip?.Close();
        m_tip = null;
    }

    /// <summary>Shows one of the menu's buttons, which closes it and then does its work. The member shows if that waits for the server.</summary>
    public void Offer(MiniButtonSubView button, Action action)
    {
        button.SetVisible(true);
        button.OnClick(() =>
        {
            Close();
            Tap.ShowAt(m_anchor!, action);
        });
    }

    /// <summary>Two columns; the last button takes a row that it has to itself.</summary>
    private static void LayOut(UI_Pop_GuildMemTipView view)
    {
        var (grid, shown) = (view.m_pl_bg_GridLayoutGroup, ButtonsOf(view).Where(button => button.gameObject.Active).ToList());
        grid.ConstraintCount = shown.Count < 2 ? 1 : 2;
        if (shown.Count > 2 && shown.Count % 2 == 1)
        {
            var (face, more) = (shown[^1].m_btn_languageButton_GameButton.Object.Rect()!, grid.CellSize.X + grid.Spacing.X);
            if (LanguageUtils.IsArabic())
                face.OffsetMin = new Vector2(-more, 0);
            else
                face.OffsetMax = new Vector2(more, 0);
        }

        ClientUtils.UIReLayout(grid);
    }

    /// <summary>The menu of somebody at the end of the list lies upwards. In pixels.</summary>
    private static float FootOf(SceneObject anchor) => anchor.GetInParents<ListView>()?.Object.Rect() is { } list
        ? CoreUtils.uiManager.GetUICamera().WorldToScreenPoint(list.LocalToWorld(list.Rect.Min)).Y
        : 0;

    private static MiniButtonSubView[] ButtonsOf(UI_Pop_GuildMemTipView view) =>
        [view.m_UI_info, view.m_UI_mail, view.m_UI_help, view.m_UI_res_help, view.m_UI_position, view.m_UI_plus, view.m_UI_remove];
}
