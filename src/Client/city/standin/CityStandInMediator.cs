using Protomsg;

namespace Client;

/// <summary>
/// Stands in for the city model, the map and the fog of war: takes the messages that the login waits for, ends the loading, and shows
/// a picture of the player's town. Those features replace this folder and its lines in the tables of proxies and mediators.
/// </summary>
public sealed class CityStandInMediator : GameMediator
{
    /// <summary>The login awaits the city's data in the name of this proxy.</summary>
    public const string CityProxyName = "CityBuildingProxy";

    private const string SceneTemplate = "TownPicture";

    private PlayerProxy m_player = null!;
    private CityInfo? m_city;
    private TownPicture? m_picture;

    public static GameProxy CreateCityProxy(string name) => new EmptyProxy(name);

    public override string[] ListNotificationInterests() =>
    [
        nameof(MsgGS2CLMapDataNotice), nameof(MsgGS2CLMapFogDataNotice), nameof(MsgGS2CLRecoverHideCastleNotice),
        nameof(MsgGS2CLCityInfoReply), CmdConstant.LoginInitFinish,
    ];

    public override void HandleNotification(Notification notification)
    {
        switch (notification.Body)
        {
            case MsgGS2CLMapDataNotice { Castle.Position: { } position }:
                m_player.SetCastlePos(new Vector2(position.X, position.Y));
                break;
            case MsgGS2CLMapFogDataNotice:
                PlayerProxy.IsFogSystemInited = true;
                ReportIfComplete();
                break;
            case MsgGS2CLRecoverHideCastleNotice:
                PlayerProxy.IsCastlePosInitFinish = true;
                ReportIfComplete();
                break;
            case MsgGS2CLCityInfoReply reply:
                OnCityInfo(reply);
                break;
            case null when notification.Name == CmdConstant.LoginInitFinish:
                PlayerProxy.LoginInitIsFinish = true;
                ShowCity();
                break;
        }
    }

    public override void OnRemove()
    {
        base.OnRemove();
        m_picture.OrNull()?.Object.Destroy();
    }

    protected override void InitData() => m_player = Proxy<PlayerProxy>();

    /// <summary>Without a city the login runs out of patience and says so.</summary>
    private void OnCityInfo(MsgGS2CLCityInfoReply reply)
    {
        if (reply.ErrorCode != 0)
            ErrorCodeHelper.BCErrorCodeTip(reply.ErrorCode);
        if (reply is not { ErrorCode: 0, Map: { } city })
            return;

        m_city = city;
        if (city.Buildings.FirstOrDefault(building => building.Type == TownPlan.TownHall) is { } hall)
            m_player.SetPlayerLevel(hall.Level);
        PlayerProxy.IsCityInfoInitFinish = true;
        ReportIfComplete();
    }

    private void ReportIfComplete()
    {
        if (!PlayerProxy.IsFogSystemInited || !PlayerProxy.IsCastlePosInitFinish || !PlayerProxy.IsCityInfoInitFinish)
            return;

        Notify(CmdConstant.LoginProgress, Facade.RetrieveProxy(CityProxyName));
    }

    private void ShowCity()
    {
        if (!PlayerProxy.IsAllDataInitFinish || m_city == null)
            return;

        var isFirst = !PlayerProxy.LoadCityFinished;
        var plan = new TownPlan(m_city, m_player.Country, m_player.Level);
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.FristInitCityBuild);
        m_picture ??= Assets.Instantiate(SceneTemplate).Get<TownPicture>()!;
        m_picture.Show(plan);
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
    }

    private sealed class EmptyProxy(string name) : GameProxy(name);
}
