using Engine.UI;

namespace Client;

/// <summary>The hand that points at a frame from one of eight places around it, clockwise from the lower right.</summary>
public static class PointingHand
{
    /// <summary>The direction without a hand.</summary>
    public const int None = 9;

    /// <summary>In a frame's corner the fingertip lies this far inside.</summary>
    private const float CornerInset = 24;

    private const float TurnPerDirection = -MathF.PI / 4;

    /// <summary>The places around the frame as shares of its size, from direction 1.</summary>
    private static readonly Vector2[] s_places =
        [new(1, 0), new(0.5f, 0), new(0, 0), new(0, 0.5f), new(0, 1), new(0.5f, 1), new(1, 1), new(1, 0.5f)];

    /// <summary>Turns the hand to its frame, or hides it. A direction that does not exist is logged.</summary>
    public static void Turn(RectTransform hand, RectTransform rotation, int direction)
    {
        if (direction is < 1 or > None)
            Log.Error($"未知方向：{direction}");

        hand.SetVisible(direction != None);
        rotation.Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, TurnPerDirection * direction);
    }

    /// <summary>From the frame's middle towards the hand's place on its edge, as shares of half its size.</summary>
    public static Vector2 Outward(int direction) => s_places[direction - 1] * 2 - Vector2.One;

    public static void Place(RectTransform hand, RectTransform frame, int direction)
    {
        if (direction is < 1 or >= None)
        {
            hand.AnchoredPosition = Vector2.Zero;
            return;
        }

        var share = s_places[direction - 1];
        var inset = share is { X: 0.5f } or { Y: 0.5f } ? default : Outward(direction) * CornerInset;
        hand.AnchoredPosition = frame.AnchoredPosition + (frame.Size * (share - Vector2.Abs(frame.Pivot))) - inset;
    }
}
