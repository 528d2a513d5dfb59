using System.Runtime.InteropServices;
using Protomsg;

namespace Client;

/// <summary>An entity that walks along a path, which begins where it stands and at the moment when the client learns of it.</summary>
public abstract class MovingLandObjData : ArmedLandObjData, IMoveData, IMoveSpeedData
{
    /// <summary>It plays in a film of the guide.</summary>
    public bool isGuide;

    /// <summary>Counts only until the entity is drawn; after that its paths come in notices of their own.</summary>
    public void Set(MoveData data)
    {
        if (gameobject == null)
            TakePath(data);
    }

    public void Set(MoveSpeedData data)
    {
        var speed = PosHelper.ServerUnitToClientUnit((float)data.MoveSpeed);
        if (speed == moveSpeed)
            return;

        moveSpeed = speed;
        RecalcArrival();
    }

    public void ClearMovePath()
    {
        autoMoveIndex = 0;
        movePath.Clear();
    }

    /// <summary>Appends a point.</summary>
    public void SetMovePath(Vector2 point) => movePath.Add(point);

    /// <summary>The path that has just been set begins now.</summary>
    public void StartPath()
    {
        startMillTime = ServerTimeModule.Instance.GetServerTimeMilli();
        RecalcArrival();
    }

    /// <summary>From the unchanged start. Without a speed or a path the arrival stays as it is.</summary>
    public void RecalcArrival()
    {
        if (moveSpeed != 0 && movePath.Count > 0)
            arrivalMillTime = startMillTime + (DrawnPaths.Seconds(CollectionsMarshal.AsSpan(movePath), moveSpeed) * 1000);
    }

    public void CalcPosAndIndex(out Vector2 pos, out int index) =>
        TroopHelp.CalcPosAndIndex(out pos, out index, armyStatus, objectPos, movePath, startMillTime, arrivalMillTime, moveSpeed);

    public virtual Vector2 GetMovePos()
    {
        CalcPosAndIndex(out var pos, out _);
        return pos;
    }

    public int GetMoveIndex()
    {
        CalcPosAndIndex(out _, out var index);
        return index;
    }

    protected virtual void TakePath(MoveData data)
    {
        ClearMovePath();
        if (data.PathFind?.CurKingdomPath is not { Count: > 0 } points)
            return;

        SetMovePath(objectPos);
        for (var i = 0; i < points.Count; i++)
            SetMovePath(PosHelper.ServerPosToClientV2(points[i]));
        StartPath();
    }
}
