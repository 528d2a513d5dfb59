namespace Client;

/// <summary>Who has written a chat message.</summary>
public interface IChatSender
{
    string? name { get; }

    /// <summary>The alliance's short name.</summary>
    string? guildName { get; }

    /// <summary>The rank times 10,000, plus the officer's id.</summary>
    int guildPosition { get; }
}

/// <summary>What the marquee asks of the mail's proxy: it also fills tokens such as {coordinate_1}.</summary>
public interface IMailTextFormat
{
    static IMailTextFormat? Current => AppFacade.GetInstance().RetrieveProxy("EmailProxy") as IMailTextFormat;

    string OnTextFormat(string text, List<string> args);
}
