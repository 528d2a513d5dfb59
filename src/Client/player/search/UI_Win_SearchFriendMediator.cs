namespace Client;

/// <summary>The search by id. Only the samples open it, and the protocol has no request for it.</summary>
public sealed class UI_Win_SearchFriendMediator(SceneObject go) : WindowMediator<UI_Win_SearchFriendView>(go)
{
    protected override void BindUIEvent() => view.m_btn_close_GameButton.OnClick(Close);
}
