namespace Client;

/// <summary>The parents of what the map shows, each looked up once in the scene that is open.</summary>
internal sealed class WorldRoots
{
    private const string HudLayerPath = "UIRoot/Container/HUDLayer/";

    private SceneObject? m_far, m_hud, m_fights, m_barbarians, m_troops;

    public SceneObject? Far => Root(ref m_far, "SceneObject/lod3_root");

    public SceneObject? Hud => Root(ref m_hud, HudLayerPath + "pl_world");

    public SceneObject? Fights => Root(ref m_fights, HudLayerPath + "pl_fight");

    public SceneObject? Barbarians => Root(ref m_barbarians, HudLayerPath + "pl_world_barbarian");

    public SceneObject? Troops => Root(ref m_troops, HudLayerPath + "pl_world_fighttroop");

    private static SceneObject? Root(ref SceneObject? known, string path) => known = known.OrNull() ?? Scene.Find(path);
}
