namespace Client;

public enum EmailDraftType
{
    Write,
    Reply,
}

public enum EmailDraftTextType
{
    Title,
    Content,
}

/// <summary>A mail that has been begun and not sent.</summary>
public sealed class EmailDraftData
{
    public string? Title;
    public string? Content;
}
