namespace Client;

/// <summary>One command that a developer can send to the server.</summary>
/// <param name="Name">The label of its button.</param>
/// <param name="Commond">What is sent, with "{0}" in place of the typed parameter.</param>
/// <param name="Des">What it does. Without one it shows no input.</param>
/// <param name="Param">What has to be typed; blank if nothing need be.</param>
public sealed record GMCommand(string Name, string Commond, string Des, string Param);
