namespace Client;

/// <summary>The price of one donation: a currency of the player and its amount.</summary>
public sealed record AllianceDonateRes(int resType, long num);
