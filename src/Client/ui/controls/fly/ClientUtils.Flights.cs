namespace Client;

public static partial class ClientUtils
{
    private static ItemFlyAniManager? s_rssAnimationManager;

    /// <summary>The running module; without one, a manager that nobody advances.</summary>
    public static ItemFlyAniManager rssAnimationManager =>
        PluginManager.Instance.FindModule<ItemFlyAniManager>() ?? (s_rssAnimationManager ??= new ItemFlyAniManager());
}
