namespace Client;

/// <summary>Keeps touches from the city while a story scene plays, and passes on the news of the travelling merchant.</summary>
public sealed class StoryCMD : GameCmd
{
    private const string MaskName = "StoryMask";

    private static SceneObject Layer => CoreUtils.uiManager.GetUILayer((int)UILayer.StoryLayer).Object;

    public override void Execute(Notification notification)
    {
        switch (notification.Name)
        {
            case nameof(CmdConstant.ShowMask):
                (Layer.Find(MaskName) ?? UIHelper.CreateMask(MaskName, UILayer.StoryLayer)).SetActive(true);
                break;
            case nameof(CmdConstant.HideMask):
                Layer.Find(MaskName)?.Destroy();
                break;
            case nameof(CmdConstant.OnMysteryStoreRefresh):
                Proxy<StoreProxy>().OnMysteryStoreRefresh();
                break;
        }
    }
}
