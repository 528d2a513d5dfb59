namespace Client;

public sealed partial class ExpeditionProxy
{
    private const int NotOpenYetText = 100045;

    /// <summary>Hears the expedition's requests in place of the server, which knows none of them. Only the sample has one.</summary>
    public Action<object>? Answerer { get; set; }

    /// <summary>Tells the player if nobody answers. Nothing may wait for an answer then.</summary>
    public bool RequireOpen()
    {
        if (Answerer == null)
            Tip.CreateTip(NotOpenYetText).Show();
        return Answerer != null;
    }

    public void Ask(object request)
    {
        Facade.SendSproto(request);
        if (RequireOpen())
            Answerer!(request);
    }
}
