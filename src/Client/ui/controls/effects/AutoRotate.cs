namespace Client;

/// <summary>Turns its object steadily.</summary>
public class AutoRotate : Component
{
    /// <summary>About the object's own axes, else about the world's.</summary>
    public bool isLocal = true;

    /// <summary>Degrees a second about x, y and z.</summary>
    public Vector3 rotateSpeed;

    protected override void OnUpdate() => Object.Rotate(rotateSpeed * Time.Delta, inWorld: !isLocal);
}
