namespace Client;

/// <summary>The steps of the loading window, sent as the body of "SetLoadingProgress". A value is the percentage of the bar.</summary>
public enum LoadingProcessEvent
{
    ResetMVCData = 5,
    LoadAppConfig = 10,
    PackageUpdateCheck = 15,
    LoginPopCheck = 20,
    Login = 25,
    HotfixUpteCheck = 30,
    MaintainCheck = 35,
    LoginToLSServer = 40,
    ConnectLSComplete = 45,
    LoginServerOK = 46,
    LoginToGSServer = 47,
    ConnectGSComplete = 48,
    GameServerOK = 50,
    TrySendEnterGame = 51,
    SendEnterGameRequest = 55,
    EnterGameComplete = 60,
    WaitRoleInitData = 61,
    RequestBuildingInfo = 62,
    BuildingInfoComplete = 65,
    RoleInitDataComplete = 68,
    SwitchMainCity = 70,
    Agreement = 75,
    FristInitCityBuild = 80,
    Complete = 100,
}
