/*
 * Fills the plate over a city from its CastleLandObjData, and leaves it as it is for other data.
 * The two texts are written only when IsNew accepts the level, name and tag. The country mark, the
 * head and the name's colour are set on each Fill, as they also depend on things outside that key,
 * such as the camera.
 */
using Engine.Typography;

namespace Client;

/// <summary>A city's name plate: its lord's head, name and level.</summary>
public sealed class TinyHudCityHud_1 : TinyHudLabel<UI_Tip_WorldObjectPlayerLevelView>
{
    private const int TaggedNameText = 300161, YourCityText = 300110;
    private const int MarkedCountry = 1;
    private const float MaxHeadDxf = 3000;

    protected override void Fill(UI_Tip_WorldObjectPlayerLevelView view, LodPopDataContent data)
    {
        if (data.landObjData is not CastleLandObjData city)
            return;

        var (isOwn, isFar) = (TinyHudHelper.IsPlayer(city.playerRid), WorldMainCamera.Instance!.getCurrentCameraDxf() > MaxHeadDxf);
        var isNameless = isOwn && !Proxy<GuideProxy>().IsCompletedByStage(Data.Config.guideHideCityName);
        var tag = city.guildId > 0 ? city.guildAbbName : "";
        // The null changes the key once the guide stage is completed, so the real name then
        // replaces the "your city" text.
        if (IsNew(data.cityLevel, isNameless ? null : city.playerName, tag))
        {
            var name = RichText.Escape(city.playerName);
            view.m_lbl_playerName_LanguageText.text =
                isNameless ? Text(YourCityText) : tag.Length > 0 ? Text(TaggedNameText, RichText.Escape(tag), name) : name;
            view.m_lbl_level_LanguageText.text = $"{data.cityLevel}";
        }

        view.m_img_cion_PolygonImage.SetVisible(city.cityCountry == MarkedCountry);
        var hasHead = !isFar && Data.Find<PlayerHeadDefine>(city.headId) is { ifshow: 1 };
        view.m_img_head.gameObject.SetActive(hasHead);
        if (hasHead)
            view.m_img_head.LoadPlayerIcon(city.headId, city.headFrameID);

        var isLeader = !isOwn && TinyHudHelper.IsOwnAlliance(city.guildId) && Proxy<AllianceProxy>().GetGuildMasterId() == city.playerRid;
        // Purple needs both distance and another player's city.
        view.m_lbl_playerName_LanguageText.Color = isFar && isLeader ? RS.purple : HUDHelp.GetTroopColor(HUDHelp.GetTroopCampColor(city));
    }
}
