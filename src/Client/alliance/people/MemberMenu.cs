using Engine.UI;

namespace Client;

/// <summary>The bubble beside a member that offers what can be done about them.</summary>
internal sealed class MemberMenu(SceneObject window)
{
    private const string Template = "UI_Pop_GuildMemTip";

    private HelpTip? m_tip;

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

            var view = menu.ViewAs<UI_Pop_GuildMemTipView>();
            foreach (var button in ButtonsOf(view))
                button.SetVisible(false);
            offer(view);
            view.m_pl_bg_GridLayoutGroup.ConstraintCount = ButtonsOf(view).Count(button => button.gameObject.Active) < 2 ? 1 : 2;
            ClientUtils.UIReLayout(view.m_pl_bg_GridLayoutGroup);
            var size = view.m_pl_bg_GridLayoutGroup.Object.Rect()!.Rect;
            m_tip = HelpTip.CreateTip(menu, new Vector2(size.Width, size.Height), anchor.Rect()!).SetAutoFilter(true).Show();
        });

    public void Close()
    {
        m_tip?.Close();
        m_tip = null;
    }

    /// <summary>Shows one of the menu's buttons, which closes it and then does its work.</summary>
    public void Offer(MiniButtonSubView button, Action action)
    {
        button.SetVisible(true);
        button.OnClick(() =>
        {
            Close();
            action();
        });
    }

    private static MiniButtonSubView[] ButtonsOf(UI_Pop_GuildMemTipView view) =>
        [view.m_UI_info, view.m_UI_mail, view.m_UI_help, view.m_UI_res_help, view.m_UI_plus, view.m_UI_position, view.m_UI_remove];
}
