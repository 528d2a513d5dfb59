namespace Client;

/// <summary>The marks on the ground where a march is sent, where it cannot go, and along a path.</summary>
internal static class GroundMarkers
{
    private const string TipAsset = "troopLineTipEffect", PathAsset = "troopLineTipEffect2", StopAsset = "troop_line_stop";

    private static SceneObject? LineRoot => Scene.Find("SceneObject/TroopLine_root");

    public static void ShowGoal(Vector3 pos)
    {
        Move("lineTipEffect", TipAsset, pos);
        AudioManager.Instance.PlaySound(AudioEvent.UIPlaceSelect);
    }

    public static void ShowStop(Vector3 pos) => Move(StopAsset, StopAsset, pos);

    /// <summary>There is one of each name.</summary>
    public static void Show(Vector3 pos, float scale, string name) => Move(name, TipAsset, pos, scale);

    /// <summary>Always a new one, which whoever asked for it finds by its name and removes.</summary>
    public static void Add(Vector3 pos, float scale, string name) =>
        CoreUtils.assetService.Instantiate(PathAsset, marker => Place(marker, name, pos, scale));

    private static void Move(string name, string asset, Vector3 pos, float scale = 1)
    {
        if (LineRoot?.Find(name) is { } shown)
        {
            Place(shown, name, pos, scale);
            return;
        }

        CoreUtils.assetService.Instantiate(asset, marker =>
        {
            // One that was asked for in the same moment has come first.
            if (LineRoot?.Find(name) is { } earlier)
                CoreUtils.assetService.Destroy(earlier);
            if (asset == StopAsset)
                marker.Get<ChangeColorHelper>()?.SetColor(Color.Red);
            Place(marker, name, pos, scale);
        });
    }

    /// <summary>Switching it off and on plays it from its start.</summary>
    private static void Place(SceneObject marker, string name, Vector3 pos, float scale)
    {
        marker.SetActive(false);
        marker.Name = name;
        marker.SetParent(LineRoot);
        (marker.Position, marker.LocalScale) = (pos, new Vector3(scale));
        marker.SetActive(true);
    }
}
