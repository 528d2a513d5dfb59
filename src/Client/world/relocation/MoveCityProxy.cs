namespace Client;

/// <summary>The model of moving the city. It keeps nothing: the city's place is the player's, and the items are the bag's.</summary>
public sealed class MoveCityProxy : GameProxy
{
    public override void OnRegister() => Log.Info(" MoveCityProxy register");
}
