namespace Client;

/// <summary>What the main screen's pop-up says of a new mail.</summary>
public sealed class EmailBubblesData
{
    /// <summary>The key of its row in the mail table.</summary>
    public int emailID;

    public string messageName = "";
    public string icon = "";
    public string message = "";
}
