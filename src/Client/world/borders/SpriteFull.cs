/*
 * Each update puts the sprite at the interface camera's X and Y and scales it by width alone, so
 * its height follows in proportion; without a camera or a sprite nothing changes.
 */
namespace Client;

/// <summary>Keeps its sprite as wide as the view of the interface's camera.</summary>
public sealed class SpriteFull : Component
{
    /// <summary>From the camera.</summary>
    public float distance = 1;

    private const int Queue = 2980;

    private Camera? m_camera;

    protected override void OnStart()
    {
        m_camera = CoreUtils.uiManager.GetUICamera();
        Get<SpriteRenderer>()!.Material.Queue = Queue;
    }

    protected override void OnUpdate()
    {
        if (Get<SpriteRenderer>()?.Sprite is not { } sprite || m_camera.OrNull() is not { } camera)
            return;

        var (width, height) = (camera.PixelSize.X, camera.PixelSize.Y);
        var viewHeight = camera.Orthographic
            ? 2 * camera.OrthographicSize
            : 2 * distance * MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        // An orthographic size of 5 on 1000 by 500 pixels shows 20 units across, so a sprite 2
        // units wide gets scale 10.
        var scale = viewHeight / height * width / (sprite.Size.X / Sprite.PixelsPerUnit);
        Object.LocalPosition = new Vector3(camera.Object.Position.X, camera.Object.Position.Y, distance);
        Object.LocalScale = new Vector3(scale, scale, 0);
    }
}
