namespace Engine;

/// <summary>A half line. Distances along it are measured in lengths of its direction.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 GetPoint(float distance) => Origin + (Direction * distance);

    /// <summary>Whether it meets a plane ahead of its origin.</summary>
    public bool Hits(Plane plane, out float distance)
    {
        var approach = Plane.DotNormal(plane, Direction);
        distance = MathF.Abs(approach) < 1e-9f ? -1 : -Plane.DotCoordinate(plane, Origin) / approach;
        return distance >= 0;
    }

    /// <summary>Whether it meets a box, a flat one too; from inside the distance is 0.</summary>
    public bool Hits(Bounds box, out float distance)
    {
        distance = 0;
        var leave = float.PositiveInfinity;
        for (var axis = 0; axis < 3; axis++)
        {
            var (low, high) = (box.Min[axis] - Origin[axis], box.Max[axis] - Origin[axis]);
            if (Direction[axis] == 0)
            {
                if (low > 0 || high < 0)
                    return false;
                continue;
            }

            var (a, b) = (low / Direction[axis], high / Direction[axis]);
            distance = MathF.Max(distance, MathF.Min(a, b));
            leave = MathF.Min(leave, MathF.Max(a, b));
        }

        return distance <= leave;
    }
}
