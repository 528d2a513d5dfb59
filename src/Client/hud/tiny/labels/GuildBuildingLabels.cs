using static Protomsg.MapBuildingStatus;

namespace Client;

/// <summary>The flag and the name of an alliance's fortress or resource centre.</summary>
public sealed class TinyHudGuildBuildHud_1 : TinyHudLabel<UI_Pop_GuildBuildNameView>
{
    protected override void Fill(UI_Pop_GuildBuildNameView view, LodPopDataContent data)
    {
        if (data.landObjData is GuildFortLandObjData building && IsNew(building.guildIcon, building.guildAbbName)
            && Data.Find<AllianceBuildingTypeDefine>(building.configId) is { } row)
            view.Show(building, Text(row.l_nameId), level: 0);
    }
}

/// <summary>The flag and the tag over a fortress, from afar.</summary>
public sealed class TinyHudGuildBuildHud_2 : TinyHudLabel<UI_Pop_GuildFortressTopView>
{
    private const int TagText = 300030;

    private int m_cities;

    /// <summary>Which of the places around its building it has taken; 0 is its own.</summary>
    public int Stand { get; set; }

    public override bool CheckView(LodPopDataContent data) => !TinyHudHelper.Check_Fire(data) && TinyHudHelper.CheckToggleAlliance();

    /// <summary>From farthest away, it stands for all cities of its alliance; 0 tells none.</summary>
    public void ShowCities(LodPopDataContent data, int count)
    {
        if (count == m_cities)
            return;

        m_cities = count;
        ForceRefreshView(data);
    }

    protected override void Fill(UI_Pop_GuildFortressTopView view, LodPopDataContent data)
    {
        if (data.landObjData is not GuildFortLandObjData fortress
            || !IsNew(((long)m_cities << 32) ^ (uint)fortress.guildIcon, fortress.guildAbbName))
            return;

        view.m_UI_Flag.setData((uint)fortress.guildIcon);
        view.m_lbl_text_LanguageText.Set(TagText, fortress.guildAbbName, "");
        view.m_img_city_PolygonImage.SetVisible(m_cities > 0);
        view.m_lbl_cities_LanguageText.SetVisible(m_cities > 0);
        view.m_lbl_cities_LanguageText.text = ClientUtils.FormatComma(m_cities);
    }
}

/// <summary>From afar: a building of the player's alliance is being built, or one of its flags burns.</summary>
public sealed class TinyHudGuildBuildStateHud : TinyHudLabel<UI_Tip_ComBuildStateView>
{
    /// <summary>The head of the player's march takes the lower place.</summary>
    private static readonly Vector2 s_low = new(0, 20), s_overMarch = new(0, 100);

    public override bool CheckView(LodPopDataContent data) => TinyHudHelper.IsOwnAlliance(data.guildId)
        && data is { guildBuildStatus: KMapBuildingStatusBuild }
            or { guildBuildStatus: KMapBuildingStatusBurn, objectType: RssType.GuildFlag };

    protected override void Fill(UI_Tip_ComBuildStateView view, LodPopDataContent data) => view.Show(
        data.guildBuildStatus == KMapBuildingStatusBurn ? RS.GuildBuildState_fire : RS.GuildBuildState_building,
        Proxy<TroopProxy>().GetStationingArmyId(data.objectId) < 1 ? s_low : s_overMarch);
}

/// <summary>What is left of anybody's burning building.</summary>
public sealed class TinyHudGuildBuildFireProHud : TinyHudLabel<UI_Tip_WorldGuildFireView>
{
    private readonly AllianceBuildInfoUI m_fire = new() { buildingStatus = KMapBuildingStatusBurn };

    public override bool CheckView(LodPopDataContent data) => data.guildBuildStatus == KMapBuildingStatusBurn;

    protected override void Fill(UI_Tip_WorldGuildFireView view, LodPopDataContent data)
    {
        if (data.landObjData is not GuildBuildingLandObjData building)
            return;

        (m_fire.buildBeginTime, m_fire.burnSpeed, m_fire.durable) = (building.buildBeginTime, building.burnSpeed, building.durable);
        var bar = view.m_sd_count_GameSlider;
        (bar.MaxValue, bar.Value) = (building.durableLimit, m_fire.DurabilityNow(returnHp: 0));
    }
}
