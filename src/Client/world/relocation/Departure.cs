namespace Client;

/// <summary>What the window that moves the city is opened with.</summary>
/// <param name="Target">Zero if the player has not pointed at a place.</param>
/// <param name="TileMask">The file that tells which ground is free.</param>
public sealed record MoveCityOpenData(Vector3 Target, byte[] TileMask)
{
    /// <summary>The kind of move of the item that was used in the bag; 0 if the player may still choose.</summary>
    public int MoveType { get; init; }
}

/// <summary>Whether the city may leave its place, and the window that chooses another.</summary>
internal static class Departure
{
    private const int MarchingText = 770000;
    private const int StationedText = 770001;
    private const int RallyingText = 770002;
    private const int GatheringText = 770003;
    private const int ScoutingText = 770004;
    private const int CallHomeText = 770100;

    /// <summary>Whether everybody is at home. On request it tells the player who is out.</summary>
    public static bool IsPossible(bool showTip)
    {
        var marches = Proxy<TroopProxy>();
        if (marches.IsHaveFight() || marches.IsHaveRun())
            return Refuse(MarchingText);
        if (marches.IsHaveStationing())
            return Refuse(StationedText);
        if (marches.IsHavePlayMarch() || marches.IsHaveRally() || marches.IsHaveGarrison())
            return Refuse(RallyingText);
        if (marches.IsHaveCollect())
            return Refuse(GatheringText);
        if (Proxy<TransportProxy>().IsHaveMyTransport())
            return Refuse(CallHomeText);
        return !Proxy<ScoutProxy>().isHaveScoutMap() || Refuse(ScoutingText);

        bool Refuse(int text)
        {
            if (showTip)
                Tip.CreateTip(text, Tip.TipStyle.Middle).Show();
            return false;
        }
    }

    /// <param name="target">Zero if the player has not pointed at a place.</param>
    /// <param name="moveType">That of an item.</param>
    /// <param name="opened">Runs when the window has been asked for.</param>
    public static void Begin(Vector3 target = default, int moveType = 0, Action? opened = null)
    {
        if (WorldMainCamera.Instance?.IsAutoMoving() == true)
            return;

        if (!IsPossible(showTip: false))
        {
            Alert.CreateAlert(CallHomeText).SetRightButton().Show();
            return;
        }

        CoreUtils.assetService.LoadAssetAsync<TextAsset>(MapFile.BlockedGround, loaded =>
        {
            if (loaded.asset() is not TextAsset mask)
                return;

            UI.s_moveCity.Show(new MoveCityOpenData(target, mask.Bytes) { MoveType = moveType });
            opened?.Invoke();
        });
    }
}
