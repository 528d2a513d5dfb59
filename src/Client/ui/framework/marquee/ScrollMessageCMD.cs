namespace Client;

/// <summary>Takes the record schema's announcement, which no server sends; the live ones go to <see cref="ScrollMessageProxy"/>.</summary>
public sealed class ScrollMessageCMD : GameCmd
{
    public override void Execute(Notification notification)
    {
    }
}
