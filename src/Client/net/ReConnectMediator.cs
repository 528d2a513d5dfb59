namespace Client;

/// <summary>The spinner that covers the screen during a reconnect. It offers no choice: the login opens and closes it.</summary>
public sealed class ReConnectMediator(SceneObject go) : WindowMediator<ReConnectView>(go);
