/*
 * Takes the place of the world camera without moving anything. Zooms and views are noted as text
 * and their callback is held until Arrive, so a test decides when a movement ends and can look at
 * the state before it.
 */
namespace Client.Tests;

/// <summary>A world camera that writes down what is asked of it. A zoom or move ends when the test calls <see cref="Arrive"/>.</summary>
public sealed class TestWorldCamera : Component, IWorldCamera
{
    private static readonly Dictionary<string, float> s_presets =
        new() { ["showbuild"] = 100, ["map_tactical"] = 200, ["TacticsToStrategy1"] = 300 };

    private Action? _arrived;

    public float Dxf { get; set; } = 250;

    public List<string> Calls { get; } = [];

    public List<int> MasksAtPictures { get; } = [];

    public static TestWorldCamera Create() =>
        (Camera.Main?.Object ?? new SceneObject("World") { Tag = Camera.MainTag }.Add<Camera>().Object).Add<TestWorldCamera>();

    /// <summary>
    /// The callback is cleared before it runs, so one that begins another movement keeps the new
    /// callback waiting for the next Arrive.
    /// </summary>
    public void Arrive() => Interlocked.Exchange(ref _arrived, null)?.Invoke();

    public Camera GetCamera() => Get<Camera>()!;

    public float getCameraDxf(string id) => s_presets[id];

    public float getCurrentCameraDxf() => Dxf;

    public float getCurrentCameraDist() => 0;

    public void SetCameraDxf(float dxf, float time, Action? callback = null) => Begin($"zoom {dxf} {time}", callback);

    public void ViewTerrainPos(float x, float z, float time, Action? callback = null) => Begin($"view {x} {z} {time}", callback);

    public void ClearViewChange() => Calls.Add("clear");

    public Texture GetPreviousRT()
    {
        // Notes which layers the camera showed at the moment the picture was asked for.
        MasksAtPictures.Add(GetCamera().LayerMask);
        return new Texture(1, 1, TextureFormat.Rgba);
    }

    public void ReleasePreviousRT()
    {
    }

    private void Begin(string call, Action? callback)
    {
        Calls.Add(call);
        _arrived = callback;
    }
}
