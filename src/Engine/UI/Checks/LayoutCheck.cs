using System.Text.RegularExpressions;

namespace Engine.UI;

/// <summary>Finds what a player would see as broken in one window, as it is laid out now.</summary>
public sealed partial class LayoutCheck
{
    private const float SmallestShare = 0.7f;
    private const float Faint = 0.1f;
    private const float Covering = 0.5f;

    /// <summary>Pixels or canvas units that rounding and the room around a glyph may take.</summary>
    private const float Slack = 2;

    // As shares of the font size: the height of a capital, and the empty part of a line above and below its letters.
    private const float CapitalHeight = 0.7f;
    private const float LineMargin = 0.4f;

    private readonly SceneObject _root;
    private readonly bool _mayLeaveScreen;
    private readonly bool _isInUse;
    private readonly List<string> _findings = [];

    /// <summary>The lines of text that show so far, in the order of drawing.</summary>
    private readonly List<(Text Label, Rect Ink, int Plates)> _lines = [];

    /// <summary>What hides the lines below it. One that still fades in counts too, since its own labels come with it.</summary>
    private readonly List<Rect> _plates = [];

    private LayoutCheck(SceneObject root, bool mayLeaveScreen, bool isInUse) =>
        (_root, _mayLeaveScreen, _isInUse) = (root, mayLeaveScreen, isInUse);

    [GeneratedRegex(@"\{\d+(:[^}]*)?\}")]
    private static partial Regex Placeholder { get; }

    [GeneratedRegex(@"Not Found:-?\d+")]
    private static partial Regex MissingText { get; }

    private static Rect WholeScreen => new(default, Screen.Size);

    /// <param name="root">A window. Labels of different windows may lie on each other.</param>
    /// <param name="mayLeaveScreen">For what follows a place in the world.</param>
    /// <param name="isInUse">Its code has run, so every button that a touch reaches must do something.</param>
    /// <returns>A line for each fault, which begins with the object's path.</returns>
    public static List<string> Run(SceneObject root, bool mayLeaveScreen = false, bool isInUse = false)
    {
        var check = new LayoutCheck(root, mayLeaveScreen, isInUse);
        if (root.ActiveInHierarchy)
            check.Visit(root, null, scrolls: false);
        return [.. check._findings.Distinct()];
    }

    private static Rect OnScreen(RectTransform space, Rect rect) =>
        Rect.FromCorners(space.LocalToScreen(rect.Min), space.LocalToScreen(rect.Max));

    private static float Opacity(Graphic graphic) => graphic.Color.A * graphic.Tint.A * CanvasGroup.AlphaAt(graphic.Object);

    private void Visit(SceneObject node, Rect? clip, bool scrolls)
    {
        if (!node.Active || node.Get<LayoutExemption>() is { Reason.Length: > 0 } || node.FindEnabled<CanvasGroup>() is { Alpha: < Faint })
            return;

        // What slides over an edge of the screen shows on its way.
        scrolls |= node.FindEnabled<Animator>() is { CurrentState.Next: not null } or { NormalizedTime: > 0 and < 1 };
        CheckSprite(node, node.FindEnabled<Image>()?.Sprite ?? node.FindEnabled<SpriteRenderer>()?.Sprite);
        if (node.Get<RectTransform>() is { } rect)
        {
            var box = OnScreen(rect, rect.Rect);
            if (node.FindEnabled<Selectable>() != null && !scrolls && !_mayLeaveScreen && !WholeScreen.Contains(box.Center))
                Report(node, "the control is off screen");
            if (_isInUse && node.FindEnabled<Button>() is { IsIdle: true } && WholeScreen.Contains(box.Center)
                && UIRaycast.Top(box.Center).Object?.IsWithin(node) == true)
                Report(node, "the button does nothing");
            if (node.FindEnabled<Text>() is { } label && Opacity(label) >= Faint)
                CheckLabel(label, clip, scrolls);
            else if (node.FindEnabled<Image>() is { } image && image.Color.A * image.Tint.A >= Covering)
                _plates.Add(clip?.Intersect(box) ?? box);

            if (node.FindEnabled<RectMask2D>() != null || node.FindEnabled<Mask>() != null)
                clip = clip?.Intersect(box) ?? box;
            scrolls |= node.Get<ScrollRect>() != null;
        }

        // What a player has typed may be as long and as odd as he likes.
        var typed = node.Get<InputField>()?.textComponent?.Object;
        foreach (var child in node.Children)
        {
            if (typed == null || !typed.IsWithin(child))
                Visit(child, clip, scrolls);
        }
    }

    private void CheckSprite(SceneObject node, Sprite? sprite)
    {
        if (sprite != null && Assets.MissingSprites.Contains(sprite.Name))
            Report(node, $"there is no sprite \"{sprite.Name}\"");
    }

    private void CheckLabel(Text label, Rect? clip, bool scrolls)
    {
        var (layout, box) = (label.Layout, label.RectTransform.Size);
        if (string.IsNullOrWhiteSpace(layout.Text))
            return;

        if (MissingText.IsMatch(layout.Text))
            Report(label, "names a text that is missing");
        else if (Placeholder.IsMatch(layout.Text))
            Report(label, "has a placeholder that is not filled");

        // A rectangle without width or height only marks the place of a text that sizes itself.
        if (!layout.Text.AsSpan(layout.VisibleCount).IsWhiteSpace())
            Report(label, "is cut off");
        else if ((box.X > 0 && layout.Size.X > box.X + Slack) || (box.Y > 0 && layout.Size.Y > box.Y + (layout.FontSize * LineMargin)))
            Report(label, $"needs {layout.Size.X:0} x {layout.Size.Y:0} and runs out of its box of {box.X:0} x {box.Y:0}");
        else if (layout.FontSize < (label.FontSize * SmallestShare) - 0.01f)
            Report(label, $"is shrunk from {label.FontSize} to {layout.FontSize}");

        for (var line = 0; line < layout.Lines.Length; line++)
        {
            var ink = _mayLeaveScreen ? Ink(label, line).Intersect(WholeScreen) : Ink(label, line);
            var shown = clip?.Intersect(ink) ?? ink;
            if (!scrolls && !shown.IsEmpty && (shown.Width < ink.Width - Slack || shown.Height < ink.Height - Slack))
                Report(label, "is cut off by a mask");
            CheckOverlap(label, shown);
        }
    }

    private static Rect Ink(Text label, int line)
    {
        var layout = label.Layout;
        var (left, right) = (float.MaxValue, float.MinValue);
        for (var i = layout.Lines[line].Start; i <= layout.LineEnd(line) && i < layout.VisibleCount; i++)
        {
            if (layout.Characters[i] is { Width: > 0 } character && !char.IsWhiteSpace(layout.Text[i]))
                (left, right) = (Math.Min(left, character.Left), Math.Max(right, character.Right));
        }

        return left > right
            ? default
            : OnScreen(label.RectTransform, new Rect(left, layout.Lines[line].Baseline, right - left, layout.FontSize * CapitalHeight));
    }

    private void CheckOverlap(Text label, Rect ink)
    {
        foreach (var below in _lines)
        {
            // A plate between the two hides the lower one, as a menu does that has dropped over it.
            var shared = below.Ink.Intersect(ink);
            if (below.Label != label && shared is { Width: > Slack, Height: > Slack }
                && !_plates.Skip(below.Plates).Any(plate => plate.Contains(shared.Center)))
                Report(label, $"overlaps {PathOf(below.Label.Object)}");
        }

        _lines.Add((label, ink, _plates.Count));
    }

    private void Report(Text label, string fault)
    {
        const int Quoted = 40;
        var text = label.Layout.Text.ReplaceLineEndings(" ");
        Report(label.Object, $"\"{(text.Length > Quoted ? text[..Quoted] + "…" : text)}\" {fault}");
    }

    private void Report(SceneObject node, string fault) => _findings.Add($"{PathOf(node)}: {fault}");

    private string PathOf(SceneObject node) => node.Path[(_root.Path.Length - _root.Name.Length)..].Replace("(Clone)", "");
}
