namespace Client;

/// <summary>The leader of a rally, as windows show him.</summary>
public sealed record RallyCaptain(string PlayerName, string Head, string GuildShortName);
