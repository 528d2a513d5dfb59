namespace Client;

/// <summary>A fixed place that each player visits once.</summary>
public abstract class VisitedLandObjData : LandObjDataBase, IAllMarchDot
{
    /// <summary>The local player has been there.</summary>
    public bool villageState;

    public ResourceGatherTypeDefine? resourceGatherTypeDefine { get; private set; }

    public override int configId
    {
        set => (base.configId, resourceGatherTypeDefine) = (value, Data.Find<ResourceGatherTypeDefine>(value));
    }
}
