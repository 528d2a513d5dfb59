namespace Client;

/// <summary>One step of an amount that is counted up or down.</summary>
public sealed class CurrencyFloatParam
{
    public EnumCurrencyType currencyType;
    public long number;

    /// <summary>The amount is falling and has not arrived yet.</summary>
    public bool changeColor;
}
