namespace Client;

/// <summary>A frame around the panel of a fortress that allies reinforce. Nothing opens it.</summary>
public sealed class UI_Win_GuildFortressMediator(SceneObject go) : WindowMediator<UI_Win_GuildFortressView>(go);
