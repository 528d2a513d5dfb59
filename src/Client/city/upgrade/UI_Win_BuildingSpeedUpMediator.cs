namespace Client;

/// <summary>A window that only a jump by its name can open. The speed-up of a building's menu is <see cref="UI.s_speedUp"/>.</summary>
public sealed class UI_Win_BuildingSpeedUpMediator(SceneObject go) : WindowMediator<UI_Win_BuildingSpeedUpView>(go)
{
    public const string NameMediator = nameof(UI_Win_BuildingSpeedUpMediator);
}
