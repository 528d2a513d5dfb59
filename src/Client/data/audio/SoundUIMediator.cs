namespace Client;

/// <summary>The sound window of the debug tools. Its four buttons have no effect, and the window manager works its close button.</summary>
public sealed class SoundUIMediator(SceneObject go) : WindowMediator<SoundUIView>(go);
