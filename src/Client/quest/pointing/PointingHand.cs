using Engine.UI;

namespace Client;

/// <summary>The hand that points at a frame from one of eight places around it, clockwise from the lower right.</summary>
public static class PointingHand
{
    /// <summary>The direction without a hand.</summary>
    public const int None = 9;

    /// <summary>From the fingertip to the wrist.</summary>
    public const float Room = 70;

    /// <summary>In a frame's corner the fingertip lies this far inside.</summary>
    private const float CornerInset = 24;

    private const float TurnPerDirection = -MathF.PI / 4;

    /// <summary>The places around the frame as shares of its size, from direction 1.</summary>
    private static readonly Vector2[] s_places =
        [new(1, 0), new(0.5f, 0), new(0, 0), new(0, 0.5f), new(0, 1), new(0.5f, 1), new(1, 1), new(1, 0.5f)];

    /// <summary>The steps from the wanted place around the frame to the others, the nearest first.</summary>
    private static readonly int[] s_steps = [0, -1, 1, -2, 2, 3, -3, 4];

    /// <summary>Turns the hand to its frame, or hides it. A direction that does not exist is logged.</summary>
    public static void Turn(RectTransform hand, RectTransform rotation, int direction)
    {
        if (direction is < 1 or > None)
            Log.Error($"未知方向：{direction}");

        hand.SetVisible(direction != None);
        Rotate(rotation, direction);
    }

    /// <summary>Puts the hand where it is wanted, or if it would be off the screen there, in the nearest place around the frame.</summary>
    /// <returns>The direction from which it points.</returns>
    public static int Place(RectTransform hand, RectTransform rotation, RectTransform frame, int direction)
    {
        if (direction is < 1 or >= None)
        {
            hand.AnchoredPosition = Vector2.Zero;
            return direction;
        }

        var side = SideInView(frame, direction);
        hand.AnchoredPosition = TipAt(frame, side);
        Rotate(rotation, side);
        return side;
    }

    private static int SideInView(RectTransform frame, int wanted)
    {
        var screen = frame.Object.Parent!.Rect()!.Rect;

        // A hand that is wanted at a corner reaches into the frame, and needs little room beside it.
        if (screen.Contains(TipAt(frame, wanted) + (Vector2.Normalize(Outward(wanted)) * Room)))
            return wanted;

        foreach (var step in s_steps)
        {
            var side = (wanted + step + 7) % 8 + 1;
            if (screen.Contains(EdgeOf(frame, side) + (Outward(side) * Room)))
                return side;
        }

        return wanted;
    }

    /// <summary>From the frame's middle towards the hand's place on its edge.</summary>
    private static Vector2 Outward(int direction) => s_places[direction - 1] * 2 - Vector2.One;

    private static Vector2 EdgeOf(RectTransform frame, int direction) =>
        frame.AnchoredPosition + (frame.Size * (s_places[direction - 1] - Vector2.Abs(frame.Pivot)));

    private static Vector2 TipAt(RectTransform frame, int direction)
    {
        var outward = Outward(direction);
        return EdgeOf(frame, direction) - (outward is { X: 0 } or { Y: 0 } ? default : outward * CornerInset);
    }

    private static void Rotate(RectTransform rotation, int direction) =>
        rotation.Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, TurnPerDirection * direction);
}
