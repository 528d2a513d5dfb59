using Engine.UI;

namespace Client;

/// <summary>Added to any object, it logs in each frame which widgets make their canvas build its mesh again.</summary>
public sealed class CheckRebuild : Component
{
    protected override void OnLateUpdate()
    {
        // A copy: an overlay that shows the log changes its own widgets meanwhile.
        Component[] waiting = [.. LayoutPass.Waiting, .. UIRebuilder.Waiting];
        foreach (var element in waiting.Where(element => element.Exists()))
        {
            var end = element.Get<Graphic>() == null ? "!" : "";
            Log.Error($"{element.Object.Name}引起{Canvas.Above(element.Object)?.Object.Name}网格重建{end}");
        }
    }
}
