namespace Engine;

/// <summary>Where particles are born.</summary>
public enum EmitterShape
{
    Point,

    /// <summary>Within the radius, in x and y.</summary>
    Circle,

    /// <summary>On the radius, in x and y.</summary>
    Ring,

    /// <summary>Within the radius, in x and z.</summary>
    Disc,

    /// <summary>On the radius, in x and z.</summary>
    Hoop,
    Sphere,
    Box,
}

/// <summary>How a particle's picture lies in space.</summary>
public enum ParticleFacing
{
    Camera,

    /// <summary>In the object's x and y.</summary>
    Plane,

    /// <summary>In the object's x and z.</summary>
    Ground,

    /// <summary>Towards the camera, with its top pointing where it flies.</summary>
    Motion,
}
