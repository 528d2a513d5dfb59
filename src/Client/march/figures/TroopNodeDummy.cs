namespace Client;

/// <summary>The anchor of a figure: its place in the row.</summary>
public sealed class TroopNodeDummy : ObjectPoolItemLogic
{
    public const string Template = "unit_dummy";

    /// <summary>Its number in the row. The highest go first when soldiers fall.</summary>
    public int Index;

    [NotCopied]
    public TroopNode? UnitNode
    {
        get;
        set
        {
            if (value != null && field != null && value != field)
            {
                Log.Error($"TroopNodeDummy:{Object.Name} set UnitNode,but is not null");
                CoreUtils.assetService.Destroy(field.Object);
            }

            field = value;
        }
    }

    public Vector3 OrgPos { get; private set; }

    public bool InitedOrgPos { get; private set; }

    /// <summary>How far the attack formation has moved it.</summary>
    internal Vector3 AtkShift
    {
        get;
        set
        {
            Object.LocalPosition += value - field;
            field = value;
        }
    }

    /// <summary>Remembers its place, the first time only.</summary>
    public void UpdateInitPos()
    {
        if (!InitedOrgPos)
            (OrgPos, InitedOrgPos) = (Object.LocalPosition, true);
    }

    public void ResumeInitPos()
    {
        AtkShift = Vector3.Zero;
        if (InitedOrgPos)
            Object.LocalPosition = OrgPos;
    }

    /// <summary>Gives it another place in its row.</summary>
    public void PutAt(Vector3 place)
    {
        AtkShift = Vector3.Zero;
        Object.LocalPosition = OrgPos = place;
    }

    /// <summary>Takes a figure, which stands on it from now on.</summary>
    public void Bind(TroopNode node)
    {
        UnitNode = node;
        node.InitDummy(this);
    }

    /// <summary>Gives its figure back to the pool.</summary>
    public void DestroyUnit()
    {
        var node = UnitNode;
        UnitNode = null;
        CoreUtils.assetService?.Destroy(node?.Object);
    }

    /// <summary>Gives the anchor back too. Not for those that are part of a monster's template.</summary>
    public void DestroyWithUnit()
    {
        DestroyUnit();
        CoreUtils.assetService?.Destroy(Object);
    }

    protected override void OnAddObjectItemAction()
    {
        if (m_objPoolItem!.Object == Object)
            AddAction(ObjectPoolItemActionType.DeSpwan, OnDespawnAction);
    }

    private void OnDespawnAction()
    {
        AtkShift = Vector3.Zero;
        (Object.LocalPosition, Object.LocalRotation, Object.Name) = (Vector3.Zero, Quaternion.Identity, Template);
        (OrgPos, InitedOrgPos) = (Vector3.Zero, false);
        if (UnitNode == null)
            return;

        Log.Error($"TroopNodeDummy OnDespawnAction,unit Node is not null {Environment.StackTrace}");
        DestroyUnit();
    }
}
