namespace Client;

/// <summary>The body of "PlayCurrencyPopAni": flying icons begin to reach the resource bar, or have all arrived.</summary>
public sealed class CurrencyPopAniParam
{
    public EnumCurrencyType type;
    public bool play;
}
