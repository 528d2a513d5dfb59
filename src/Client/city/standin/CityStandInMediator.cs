using Protomsg;

namespace Client;

/// <summary>
/// Stands in for the city's scene and the fog of war: notes what the login waits for, ends the loading, and shows a picture of the
/// player's town. Those features replace this folder and its line in the table of mediators.
/// </summary>
public sealed class CityStandInMediator : GameMediator
{
    private const string SceneTemplate = "TownPicture";

    private TownPicture? m_picture;

    public override void OnRemove()
    {
        base.OnRemove();
        m_picture.OrNull()?.Object.Destroy();
    }

    protected override void Listen()
    {
        On<MsgGS2CLMapFogDataNotice>(_ => PlayerProxy.IsFogSystemInited = true);
        On(CmdConstant.CastlePosInitFinish, () => PlayerProxy.IsCastlePosInitFinish = true);
        On(CmdConstant.CityInfoInitFinish, () => PlayerProxy.IsCityInfoInitFinish = true);
        On(CmdConstant.LoginInitFinish, () => PlayerProxy.LoginInitIsFinish = true);
        On(CmdConstant.NetWorkReconnecting, () => Proxy<CityBuildingProxy>().ResetData());
        On([nameof(MsgGS2CLMapFogDataNotice), CmdConstant.CastlePosInitFinish, CmdConstant.LoginInitFinish], ShowCity);
        On(CmdConstant.CityBuildinginfoChange, ShowCity);
    }

    private void ShowCity()
    {
        if (!PlayerProxy.IsAllDataInitFinish)
            return;

        var isFirst = !PlayerProxy.LoadCityFinished;
        var plan = new TownPlan(Proxy<CityBuildingProxy>(), Proxy<PlayerProxy>().Country);
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.FristInitCityBuild);
        m_picture ??= Assets.Instantiate(SceneTemplate).Get<TownPicture>()!;
        var (x, y) = Proxy<PlayerProxy>().CastlePos;
        m_picture.Show(plan, PosHelper.ServerPosToClient(new Vector2(x, y)));
        if (!isFirst)
            return;

        PlayerProxy.LoadCityFinished = true;
        PlayMusic(plan.Age);
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.Complete);
        CoreUtils.uiManager.ShowUI(UI.s_mainInterface, OnInterfaceShown);
    }

    // The picture is always by day.
    private void PlayMusic(int age)
    {
        var audio = AudioManager.Instance;
        audio.SetTimeState(isDay: true);
        audio.SetCityViewState(inCity: true);
        audio.SetMapZoomRTPC(0);
        audio.PlaySound(AudioManager.LoginCompleteEvent);
        audio.PlayInnerCitySound(age, m_picture!.Object);
    }

    private void OnInterfaceShown()
    {
        m_picture.OrNull()?.FlyIn();
        Notify(CmdConstant.MainViewFirstInitEnd);
        Notify(CmdConstant.SwitchMainCityFinished);
        Notify(CmdConstant.OnCityLoadFinished);
        Notify(CmdConstant.CheckIsCanFisrtLoadCityMainTaskGuide);
    }
}
