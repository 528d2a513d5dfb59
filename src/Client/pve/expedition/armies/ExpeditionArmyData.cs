namespace Client;

/// <summary>An army of the expedition. It takes positions of the expedition's map and holds those of the world.</summary>
public sealed class ExpeditionArmyData(long index) : ArmyData(index)
{
    public float MonsterRadius { get; set; }

    public bool IsEnemy => armyRid == 0;

    public override bool isPlayerHave => !IsEnemy;

    public override long dataIndex => id;

    /// <summary>Of the march on the map that stands for it.</summary>
    public override SceneObject? go => TroopHelp.GetArmyLandObjData(objectId)?.gameobject;

    public override float armyRadius => IsEnemy ? MonsterRadius : base.armyRadius;

    public override Vector2 Pos
    {
        get => base.Pos;
        set => base.Pos = InWorld(value);
    }

    public override void SetMovePath(Vector2 point) => base.SetMovePath(InWorld(point));

    private static Vector2 InWorld(Vector2 point) => FindProxy<ExpeditionProxy>()?.ExpeditionPosToWorldPos(point.X, point.Y) ?? point;
}
