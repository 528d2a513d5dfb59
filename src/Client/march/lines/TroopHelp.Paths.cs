namespace Client;

// Places and times on a path. A point of the map is (x, z) of the scene, in client units.
public static partial class TroopHelp
{
    /// <summary>Where a march is now, and at which point of its path the present leg begins.</summary>
    public static void CalcPosAndIndex(
        out Vector2 pos, out int index, long status, Vector2 defaultPos, List<Vector2> path, long startMillTime, long arrivalMillTime,
        float speed = 1)
    {
        if (path.Count == 0 || IsHaveAnyState(status, ArmyStatus.COLLECTING | ArmyStatus.GARRISONING))
            (pos, index) = (defaultPos, 0);
        else if (arrivalMillTime <= startMillTime)
            (pos, index) = (path[^1], 0);
        else
            (pos, index) = DrawnPaths.At(Points(path), ServerTimeModule.Instance.GetServerTimeMilli() - startMillTime, speed);
    }

    public static int GetRemainingTime(long arrivalTime, long startTime) => (int)(arrivalTime - ServerNow);

    /// <summary>The speed at which a path is walked between two times; without a start time, from now on.</summary>
    public static float GetMoveSpeed(List<Vector2> path, long endTime, long startTime)
    {
        var span = endTime - (startTime > 0 ? startTime : ServerNow);
        return endTime == startTime || span == 0 ? 0 : DrawnPaths.Length(Points(path)) / span;
    }

    public static List<Vector2> GetMovePathWithOffset(List<Vector2> path, Vector2 offset) =>
        path is [.. var way, var end] ? [.. way, end + offset] : [];

    /// <summary>Turned from +x towards +y.</summary>
    public static Vector2 Rotated(Vector2 vector, float degress)
    {
        var (sin, cos) = MathF.SinCos(degress * Mathf.DegreesToRadians);
        return new Vector2((vector.X * cos) - (vector.Y * sin), (vector.X * sin) + (vector.Y * cos));
    }

    public static float GetDistance(Vector2 a, Vector2 b) => Vector2.Distance(a, b);

    /// <summary>Degrees from +x towards +y.</summary>
    public static float CalAnagle(Vector2 from, Vector2 to) => float.RadiansToDegrees(MathF.Atan2(to.Y - from.Y, to.X - from.X));

    /// <summary>Degrees from +z towards +x.</summary>
    public static float GetAngle(Vector3 a, Vector3 b) => float.RadiansToDegrees(MathF.Atan2(b.X - a.X, b.Z - a.Z));

    /// <summary>The point that lies so far before a target, in whole client units.</summary>
    public static TroopPosInfo getMarchPos(Vector3 troopPos, float radius, Vector3 targetPos)
    {
        var stop = troopPos == targetPos ? targetPos : targetPos - (Vector3.Normalize(targetPos - troopPos) * radius);
        return new TroopPosInfo { x = (long)stop.X * 1000, y = (long)stop.Z * 1000 };
    }

    private static Span<Vector2> Points(List<Vector2>? path) => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(path);
}
