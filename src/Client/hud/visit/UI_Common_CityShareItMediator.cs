/*
 * Names a city's owner and offers one of two buttons, by the ViewType of its InCityViewData.
 * InitData and WinClose announce the banner's coming and going to the rest of the client. In the
 * World view the city button and the back key both end in OnClickBackCity, which moves the camera
 * and does not close the window itself.
 */
using Engine.Typography;

namespace Client;

/// <summary>Names the owner of the city under the camera, and leads back out to the map.</summary>
public sealed class UI_Common_CityShareItMediator(SceneObject go) : WindowMediator<UI_Common_CityShareItView>(go)
{
    private const int CityOfText = 750092;
    private const float ZoomMilliseconds = 300;

    public override void WinClose() => Notify(CmdConstant.OnHideShareCityView);

    /// <summary>Merely closing would leave the player without any screen.</summary>
    public override bool onMenuBackCallback()
    {
        // BindUIData shows this button only for World, so for Share nothing happens here and the
        // result is false.
        var leadsOut = view.m_btn_city_GameButton.Object.Active;
        if (leadsOut)
            OnClickBackCity();
        return leadsOut;
    }

    protected override void InitData() => Notify(CmdConstant.OnShowShareCityView);

    protected override void BindUIData()
    {
        if (view.data is not InCityViewData visit)
            return;

        view.m_btn_city_GameButton.SetVisible(visit.ViewType == EnumInCityViewType.World);
        view.m_btn_close_GameButton.SetVisible(visit.ViewType == EnumInCityViewType.Share);
        if (Proxy<CityBuildingProxy>().GetCastleDataByRid(visit.rid) is not { } city)
            return;

        var owner = UIHelper.GetPlayerName(city.playerName, city.guildAbbName) ?? "";
        view.m_lbl_message_LanguageText.Set(CityOfText, RichText.Escape(owner));
    }

    protected override void BindUIEvent() => view.m_btn_city_GameButton.OnClick(OnClickBackCity);

    private static void OnClickBackCity()
    {
        Notify(CmdConstant.CancelCameraFollow);
        // A camera already moving by itself is left alone, so a second press does not start the
        // zoom again.
        if (WorldMainCamera.Instance is { } camera && !camera.IsAutoMoving())
            camera.SetCameraDxf(camera.getCameraDxf("map_tactical"), ZoomMilliseconds);
    }
}
