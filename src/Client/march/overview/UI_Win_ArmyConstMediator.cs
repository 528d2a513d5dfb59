namespace Client;

/// <summary>The frame of the army in figures. Nothing in the game opens or fills it.</summary>
public sealed class UI_Win_ArmyConstMediator(SceneObject go) : WindowMediator<UI_Win_ArmyConstView>(go)
{
    protected override void BindUIEvent() => view.m_UI_Model_Window_Type1.setCloseHandle(Close);
}
