using Client;
using Engine.UI;

namespace Launcher;

/// <summary>
/// Follows the windows that a script opens: has the layout of each checked when it has come to rest, and names them at the end.
/// </summary>
internal sealed class WindowWatch(ScriptDriver driver)
{
    /// <summary>The time that a window without a clip gets for its rows and pictures.</summary>
    private const double ShortestOpening = 0.5;

    /// <summary>The pages of samples show buttons that are there to be looked at.</summary>
    private const string SamplePrefix = "UI_Sample_";

    private readonly SortedSet<string> _opened = new(StringComparer.Ordinal);

    /// <summary>The windows on screen, and when each is to be checked.</summary>
    private readonly Dictionary<UIInfo, double> _shown = [];

    private static IUIManager? Windows => Scene.FindComponent<GameApp>() is { mCanUpdate: true } ? CoreUtils.uiManager : null;

    public static void Join(ScriptFile script)
    {
        var watch = new WindowWatch(script.Driver);
        script.Driver.FrameEnded += watch.Follow;
        script.Driver.PictureTaken += watch.CheckAll;
        script.Driver.Ended += () => Console.WriteLine($"Windows opened: {string.Join(' ', watch._opened)}");
    }

    private static double OpeningSeconds(SceneObject window) =>
        window.Get<Animator>()?.Clips?.Clips.Select(clip => (double)clip.Length).Append(ShortestOpening).Max() ?? ShortestOpening;

    private void Follow()
    {
        foreach (var window in UIInfo.UIInfoAssetNameDic.Values)
        {
            if (!window.IsActive || window.IsClosing)
            {
                _shown.Remove(window);
            }
            else if (!_shown.TryGetValue(window, out var due))
            {
                _shown[window] = Time.UnscaledNow + OpeningSeconds(window.uiObj!);
                _opened.Add(window.assetName);
            }
            else if (Time.UnscaledNow > due)
            {
                _shown[window] = double.MaxValue;
                Check(window.uiObj!, window.info.layer);
            }
        }
    }

    /// <summary>Tips and the labels over the map lie in the layers too, without being windows.</summary>
    private void CheckAll()
    {
        foreach (var layer in Enum.GetValues<UILayer>())
        {
            foreach (var window in Windows?.GetUILayer(layer).Object.ChildSpan.ToArray() ?? [])
                Check(window, layer);
        }
    }

    private void Check(SceneObject window, UILayer layer) => driver.Findings.UnionWith(LayoutCheck.Run(
        window, mayLeaveScreen: layer == UILayer.HUDLayer, isInUse: !window.Name.StartsWith(SamplePrefix, StringComparison.Ordinal)));
}
