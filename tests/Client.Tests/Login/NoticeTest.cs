/*
 * Gives the notice tests a city without a login, builders for a page of notices as JSON, and
 * shortcuts to the board, the player and the HUDs. EnterCity boots the client, waits for its
 * configuration and registers the proxies and the mediator by hand. In a test without a login it
 * has to come first, since Board and Player are looked up in the facade.
 */
using System.Text.Json;

namespace Client.Tests;

/// <summary>A client with its configuration, a city with nothing but a notice board, and a HUD that does not move.</summary>
public abstract class NoticeTest : LoginTest
{
    protected const string Bubble = "UI_Pop_IconOnNoticeBoard";

    protected static NoticeBoardProxy Board => Facade.RetrieveProxy<NoticeBoardProxy>()!;

    protected static PlayerProxy Player => Facade.RetrieveProxy<PlayerProxy>()!;

    /// <summary>
    /// A fresh list on each call, so a test sees the HUDs of that moment.
    /// </summary>
    protected static List<HUDUI> Huds => [.. HUDManager.Instance!.Shown];

    protected static string Page(params object[] notices) => JsonSerializer.Serialize(new { status = 0, error = "", data = notices });

    protected static object Notice(int id, string type = "bulletin", int isNew = 1, string image = "", string link = "") => new
    {
        id,
        type,
        image,
        title = $"Title {id}",
        content = $"Body {id}",
        redirect_url = link,
        create_time = 0,
        is_hot = 0,
        is_new = isNew,
    };

    protected void EnterCity(SystemLanguage language = SystemLanguage.English)
    {
        Boot();
        LanguageUtils.SetLanguage((int)language);
        TessivSDK.shareInstance().ChangeGame((int)language);
        TessivSDK.shareInstance().initialize("server_config", (_, _) => { }, (_, _) => { });
        // The configuration may arrive only some time after initialize has returned.
        StepUntil(() => TessivSDK.appConfig != null);
        // Stored read marks begin with this role id, as in the key "775".
        Facade.RegisterProxy(new PlayerProxy() { Rid = 77 });
        Facade.RegisterProxy(new NoticeBoardProxy());
        Facade.RegisterProxy(new CityBuildingProxy());
        var board = new CityBuildingInfo(1, EnumCityBuildingType.BulletinBoard, isPlayer: true);
        board.buildingStatus = Protomsg.BuildingStatus.KBuildingStatusNormal;
        Proxy<CityBuildingProxy>().AddBuild(board, new SceneObject("NoticeBoard"));
        // Comes last, when the proxies and the finished notice board are in place.
        Facade.RegisterMediator(new GlobalNoticeBoardMediator());
        WorldCamera.At(0, 0, 182);
    }
}
