namespace Client;

/// <summary>One button of an alert.</summary>
internal sealed class AlertButtonData
{
    public const int NoCountdown = -1;

    /// <summary>Null for the layout's default.</summary>
    public string? m_ButtonText;

    /// <summary>The tick at which the callback runs by itself.</summary>
    public int m_ButtonTimer = NoCountdown;

    public Action? m_ButtonEvent;
    public LanguageText? m_TextCom;

    /// <summary>A click also closes the alert.</summary>
    public bool m_DestroySelf = true;
}

/// <summary>The price on an alert's confirming button. The callback gets the state of the do-not-remind toggle.</summary>
internal sealed record AlertCurrencyRemind(Action<bool>? m_paramCallback, long m_currency, EnumCurrencyType m_currencyType);

/// <summary>The callback gets the state of the do-not-remind toggle.</summary>
internal sealed record AlertToggle(Action<bool>? m_paramCallback);
