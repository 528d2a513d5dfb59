namespace Client;

/// <summary>The platform's data centres.</summary>
public enum TessivIDC
{
    SND,
    TW,
    SG,
    EU,
}

/// <summary>The families of the SDK.</summary>
public enum TessivFamily
{
    Tessiv,
    Zorvel,
}

/// <summary>How the game describes itself to the SDK: the resource "TessivGameConfig".</summary>
public sealed class TessivGameConfig
{
    /// <summary>The editions. The desktop uses this list too.</summary>
    public List<GamesItem> Android { get; set; } = [];

    public List<GamesItem> IOS { get; set; } = [];
    public SystemLanguage DefaultLanguage { get; set; }
    public TessivFamily Family { get; set; }
    public bool PaymentLegacy { get; set; }
    public string PaymentKey { get; set; } = "";
    public bool UseExternalStorage { get; set; }
    public bool ChinaMainland { get; set; }
    public bool SwitchHttps { get; set; }
    public bool PushMessageCustomHandle { get; set; }
    public bool UMSTransportSecurityEnabled { get; set; }

    /// <summary>One language edition.</summary>
    public sealed class GamesItem
    {
        public string Name { get; set; } = "";
        public SystemLanguage Language { get; set; }
        public string GameId { get; set; } = "";
        public string SecreKey { get; set; } = "";
        public TessivIDC DataCenter { get; set; }
        public TessivIDC RegionalCenter { get; set; }
        public List<string>? SupportLoginTypes { get; set; }
    }
}
