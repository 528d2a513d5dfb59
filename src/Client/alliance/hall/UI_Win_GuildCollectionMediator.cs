namespace Client;

/// <summary>A frame around the view of what allies reinforce. Only the samples open it, and nobody gives it data.</summary>
public sealed class UI_Win_GuildCollectionMediator(SceneObject go) : WindowMediator<UI_Win_GuildCollectionView>(go)
{
    protected override void BindUIEvent() => view.m_UI_Model_Window_Type3.setCloseHandle(Close);
}
