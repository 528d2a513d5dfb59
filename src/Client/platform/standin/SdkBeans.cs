namespace Client;

/// <summary>The edition's configuration. No record, so that its text form shows no key.</summary>
internal sealed class SdkConfiguration : ISdkObject
{
    public ISdkObject? Application { get; set; }
    public ISdkObject? GameDelegate { get; set; }
    public SdkConstant? Family { get; set; }
    public string GameId { get; set; } = "";
    public string AppId { get; set; } = "";
    public string SecretKey { get; set; } = "";
    public string PaymentKey { get; set; } = "";
    public SdkConstant? RegionalCenter { get; set; }
    public SdkConstant? DataCenter { get; set; }
    public bool SwitchHttps { get; set; }
    public bool ChinaMainland { get; set; }
    public bool UseExternalStorage { get; set; }
    public bool PushMessageCustomHandle { get; set; }
}

/// <summary>The character that is being played.</summary>
internal sealed class SdkCharacter : ISdkObject
{
    public string? CharId { get; set; }
    public string? CharName { get; set; }
    public string? Level { get; set; }
}

/// <summary>The kingdom that is being played.</summary>
internal sealed class SdkServerInfo : ISdkObject
{
    public string? LineId { get; set; }
    public int ServerId { get; set; }
}

/// <summary>A token of an outside service.</summary>
internal sealed class SdkAuthorization : ISdkObject
{
    public string Platform { get; set; } = "";
    public string Token { get; set; } = "";
}

/// <summary>Whom a purchase is for.</summary>
internal sealed record SdkPayload(string CharacterId, int ServerId) : ISdkObject
{
    public Dictionary<string, string> Values { get; } = [];

    public void SetValue(string key, string value) => Values[key] = value;
}

/// <summary>What a player wrote about the game.</summary>
internal sealed record SdkFeedback(int Score, string Type, string Content) : ISdkObject;

/// <summary>Who opens the community portal, and how it looks.</summary>
internal sealed class SdkPortalParams : ISdkObject
{
    public string GameAccountId { get; set; } = "";
    public string SdkId { get; set; } = "";
    public string NickName { get; set; } = "";
    public int SkinType { get; set; }
    public bool Landscape { get; set; }
    public string Sessionkey { get; set; } = "";
}
