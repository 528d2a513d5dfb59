/*
 * Shows the typography template and a debug panel whose controls act directly on the first
 * WorldText found in it.
 */
using Engine.UI;

namespace Gallery;

/// <summary>Scripts, tags, sizes, best fit, input fields, text in the world and a debug panel.</summary>
public sealed class TextPage : IPage
{
    public string Name => "text";

    public void Open(int language)
    {
        var canvas = Canvas.CreateOnScreen("Canvas").Object;
        var sign = Assets.Instantiate("Typography", canvas).GetInChildren<WorldText>()!;
        canvas.Add(new SignPanel { Sign = sign });
    }

    private sealed class SignPanel : DebugPanel
    {
        public WorldText? Sign { get; init; }

        protected override void OnGui(DebugGui gui)
        {
            // Without a sign the panel stays empty, as all of its controls read from it.
            if (Sign == null)
                return;
            gui.BeginVertical(Screen.Width / 8);
            gui.Label($"Size {Sign.FontSize:0}");
            // The slider takes the current size and its result is written back, so the panel keeps
            // no copy.
            Sign.FontSize = gui.Slider(Sign.FontSize, 16, 64);
            Sign.Enabled = gui.Toggle(Sign.Enabled, "World text");
            gui.EndVertical();
        }
    }
}
