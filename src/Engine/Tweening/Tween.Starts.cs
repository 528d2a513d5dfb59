using Engine.UI;

namespace Engine;

public abstract partial class Tween
{
    /// <summary>Counts any number. Without an owner it outlives its window.</summary>
    public static Tween Number(float from, float to, float seconds, Action<float> set, EngineObject? owner = null) =>
        Scalar(owner, () => from, set, to, seconds);

    public static Tween LocalMove(SceneObject target, Vector3 to, float seconds) =>
        Spatial(target, () => target.LocalPosition, value => target.LocalPosition = value, to, seconds);

    public static Tween LocalMoveX(SceneObject target, float to, float seconds) => LocalMoveAxis(target, 0, to, seconds);

    public static Tween LocalMoveY(SceneObject target, float to, float seconds) => LocalMoveAxis(target, 1, to, seconds);

    public static Tween AnchoredMove(RectTransform target, Vector2 to, float seconds) =>
        Spatial(target.Object, () => target.AnchoredPosition.WithZ(), value => target.AnchoredPosition = value.XY(), to.WithZ(), seconds);

    public static Tween Scale(SceneObject target, Vector3 to, float seconds) =>
        Spatial(target, () => target.LocalScale, value => target.LocalScale = value, to, seconds);

    public static Tween Scale(SceneObject target, float to, float seconds) => Scale(target, new Vector3(to), seconds);

    public static Tween Fade(CanvasGroup target, float alpha, float seconds) =>
        Scalar(target, () => target.Alpha, value => target.Alpha = value, alpha, seconds);

    public static Tween Fade(Graphic target, float alpha, float seconds) =>
        Scalar(target, () => target.Color.A, value => target.Color = target.Color.WithAlpha(value), alpha, seconds);

    /// <summary>Shakes the local position.</summary>
    /// <param name="target">The object.</param>
    /// <param name="seconds">How long.</param>
    /// <param name="strength">The widest swing on each axis.</param>
    /// <param name="vibrations">Swings a second.</param>
    /// <param name="randomness">Degrees by which a swing may differ from going straight back.</param>
    /// <param name="fadeOut">Whether the swings shrink towards the end.</param>
    public static Tween Shake(
        SceneObject target, float seconds, Vector3 strength, int vibrations = 10, float randomness = 90, bool fadeOut = true) =>
        new ShakeTween(target, seconds, strength, vibrations, randomness, fadeOut);

    /// <summary>An empty sequence, which starts in the next frame. Without an owner it outlives its window.</summary>
    public static TweenSequence Sequence(EngineObject? owner = null) => new(owner);

    private static Tween LocalMoveAxis(SceneObject target, int axis, float to, float seconds)
    {
        return Scalar(target, () => target.LocalPosition[axis], Set, to, seconds);

        void Set(float value) => target.LocalPosition = target.LocalPosition.WithElement(axis, value);
    }

    private static Tween Scalar(EngineObject? target, Func<float> get, Action<float> set, float to, float seconds) =>
        new ValueTween(target, () => new Vector4(get()), value => set(value.X), new Vector4(to), seconds);

    private static Tween Spatial(EngineObject target, Func<Vector3> get, Action<Vector3> set, Vector3 to, float seconds) =>
        new ValueTween(target, () => get().AsVector4(), value => set(value.AsVector3()), to.AsVector4(), seconds);
}
