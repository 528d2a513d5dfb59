namespace Client;

/// <summary>The names of a HUD and of its menu.</summary>
public sealed record MenuHud(string name, string MenuName);
