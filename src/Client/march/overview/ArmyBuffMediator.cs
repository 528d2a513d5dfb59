namespace Client;

/// <summary>The frame in which the bonuses of two sides stand beside each other. Nothing in the game opens or fills it.</summary>
public sealed class ArmyBuffMediator(SceneObject go) : WindowMediator<ArmyBuffView>(go)
{
    protected override void BindUIEvent() => view.m_UI_Model_Window_Type1.setCloseHandle(Close);
}
