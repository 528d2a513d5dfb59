namespace Client;

/// <summary>What the developers' tool hides and mutes. It stays so after the tool has closed.</summary>
public static class DisplaySwitches
{
    private static float s_bgmVolume;

    static DisplaySwitches() => GameLoop.Resetting += () => IsUIShown = IsBGMPlaying = true;

    public static bool IsUIShown { get; private set; } = true;

    public static bool IsBGMPlaying { get; private set; } = true;

    private static IEnumerable<SceneObject> OtherLayers
    {
        get
        {
            var own = CoreUtils.uiManager.GetUILayer(UILayer.BrowserLayer).Object;
            return own.Parent!.Children.ToArray().Where(layer => layer != own);
        }
    }

    /// <summary>All layers but the tool's own.</summary>
    public static void HideUI(bool isHide)
    {
        foreach (var layer in OtherLayers)
            layer.SetActive(!isHide);
        IsUIShown = !isHide;
    }

    /// <summary>The texts that are on screen now, in all layers but the tool's own.</summary>
    public static void HideText(bool isVisible)
    {
        foreach (var text in OtherLayers.SelectMany(layer => layer.GetAllInChildren<Engine.UI.Text>()))
            text.Enabled = isVisible;
    }

    public static void PlayBGM(bool isPlay)
    {
        if (!isPlay)
            s_bgmVolume = Preferences.GetFloat("BGMVolume", 1);
        AudioManager.Instance.SetMusicVolume(isPlay ? s_bgmVolume * 100 : 0);
        IsBGMPlaying = isPlay;
    }

    /// <summary>An overlay is found again by the name of its template.</summary>
    public static void ShowOverlay(string name, bool isShown)
    {
        var shown = Scene.Find(name, activeOnly: true);
        if (isShown && shown == null)
            CoreUtils.assetService.Instantiate(name, made => made.Name = name);
        else if (!isShown)
            CoreUtils.assetService.Destroy(shown);
    }
}
