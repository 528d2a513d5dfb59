namespace Client;

/// <summary>Says that the merchant is on the road.</summary>
public sealed class UI_Win_MysteryStoreGoneMediator(SceneObject go) : WindowMediator<UI_Win_MysteryStoreGoneView>(go)
{
    protected override void BindUIEvent() => view.m_btn_Close_GameButton.OnClick(Close);
}
