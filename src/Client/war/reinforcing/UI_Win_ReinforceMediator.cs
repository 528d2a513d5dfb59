namespace Client;

/// <summary>A frame around the panel of something that allies reinforce. Nothing opens it.</summary>
public sealed class UI_Win_ReinforceMediator(SceneObject go) : WindowMediator<UI_Win_ReinforceView>(go);
