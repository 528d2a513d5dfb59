namespace Client;

/// <summary>Puts a box on every march of the map, as large as the ground that it takes.</summary>
internal static class BoundingBoxes
{
    private const string Name = "Cube";

    private static List<Troop> Troops => WorldMapLogicMgr.Instance.TroopMgr?.GetTroops() ?? [];

    public static void Add()
    {
        foreach (var troop in Troops.Where(troop => troop.Object.Find(Name) == null))
        {
            var cube = Primitives.CreateCube();
            cube.SetParent(troop.Object);
            (cube.LocalScale, cube.LocalPosition, cube.LocalRotation) = (new Vector3(3, 1, 3), Vector3.Zero, Quaternion.Identity);
            cube.Layer = Layers.Default;
        }
    }

    public static void Remove()
    {
        foreach (var troop in Troops)
            troop.Object.Find(Name)?.DestroyNow();
    }
}
