namespace Client;

/// <summary>The queues of the nodes' functions, and the two scene objects under which the map's objects stand.</summary>
public sealed class LandObjFuncSys : TSingleton<LandObjFuncSys>
{
    private const string RootPath = "SceneObject/rss_root", TroopsRootPath = "SceneObject/Troops_root";

    /// <summary>The nodes whose template, place or level has changed, for whoever wants to take them.</summary>
    public readonly List<LandObjNodeBase> lst_Refresh = [], lst_Repos = [], lst_LevelUI = [];
    public readonly List<LandObjNodeBase> lst_DisposeHUD = [];

    private SceneObject? m_root, m_troopsRoot;

    public SceneObject? GetRoot() => m_root = m_root.OrNull() ?? Scene.Find(RootPath);

    public SceneObject? GetTroopsRoot() => m_troopsRoot = m_troopsRoot.OrNull() ?? Scene.Find(TroopsRootPath);

    public void OnUpdate()
    {
        if (lst_DisposeHUD.Count == 0)
            return;

        Notify(CmdConstant.MapObjectRemove, lst_DisposeHUD);
        lst_DisposeHUD.Clear();
    }
}
