namespace Client;

/// <summary>The application object of this game, in the start scene.</summary>
public sealed class ClientApp : GameApp
{
    public const string StartScene = "GameApp";

    /// <summary>Hidden until every module is ready, so that the components below it can rely on the services.</summary>
    public SceneObject? m_SceneObject;

    /// <summary>Opens the start scene in place of all others. Its application object starts with the next frame.</summary>
    public static ClientApp OpenStartScene()
    {
        Time.IsLoading = true;
        HotfixTrial.Begin();
        TemplateTypes.RegisterNeighboursOf<ClientApp>();
        Assets.Mount(AppFolders.Content);

        // The first window's pictures are decoded while the modules start. A hot fix, which is mounted later, may have a window of its own.
        if (!VersionUtil.HasHotfix)
            Assets.Load<SceneObject>(UI.s_Loading.assetName);
        Assets.Require<SceneTemplate>(StartScene).Open();
        return Scene.FindComponent<ClientApp>() ?? throw new InvalidDataException($"The scene \"{StartScene}\" has no application.");
    }

    protected override void OnAddPlugin()
    {
        base.OnAddPlugin();
        PluginManager.Instance.Registered(new ClientPlugin());
        PluginManager.Instance.Registered(new NativePlugin());
    }

    protected override void OnInitialized()
    {
        m_SceneObject.OrNull()?.SetActive(true);
        LanguageUtils.SetLanguage(LanguageUtils.GetLanguage());
    }

    protected override void OnAfterInitialized()
    {
        Log.Info($"Current Hotfix Mode:{CoreUtils.hotService.GetHotfixMode()}");
        Log.Info($"Current Data Mode:{CoreUtils.dataService.GetDataMode()}");
    }

    protected override void OnCreate()
    {
        m_SceneObject.OrNull()?.SetActive(false);
        CoreUtils.IsClearCore = false;
        SortingLayers.Define("BeforeCity", "CityBuildSprite", "WorldArmySprite", SortingLayers.Default);
    }

    // The engine takes the focus away before it quits, so the pause callbacks hear of that too.
    protected override void OnFocus(bool focused) => ClientUtils.ApplicationPause(focused);

    protected override void OnQuit()
    {
        HotfixTrial.End();

        // What is still being written into ends here: the record's last lines are in memory, and Windows deletes no open file.
        FindMediator<MessageRecordMediator>()?.SaveToFile();
        FindProxy<EmailProxy>()?.ReLoad();
        base.OnQuit();
        ClientUtils.ClearCore();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ClientUtils.ClearCore();
    }
}
