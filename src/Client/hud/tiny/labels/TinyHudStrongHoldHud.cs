namespace Client;

/// <summary>The name, the level and the holder's flag of a pass or a holy land.</summary>
public sealed class TinyHudStrongHoldHud : TinyHudLabel<UI_Pop_GuildBuildNameView>
{
    private const int HighestTemple = 4;

    /// <summary>0 for the kingdom's own temple, which shows none.</summary>
    public static int LevelOf(LandObjDataBase place) => place switch
    {
        PassLandObjData { passDefine: { } pass } => pass.level,
        TempleLandObjData { templeDefine: { level: not HighestTemple } temple } => temple.level,
        _ => 0,
    };

    protected override void Fill(UI_Pop_GuildBuildNameView view, LodPopDataContent data)
    {
        if (data.landObjData is not HolyLandObjData place || !IsNew((place.guildId << 32) ^ (uint)place.guildIcon, place.guildAbbName))
            return;

        var name = place switch
        {
            PassLandObjData { passDefine: { } pass } => Text(pass.name, pass.level),
            TempleLandObjData { templeDefine: { } temple } => Text(temple.name),
            _ => "",
        };
        view.Show(place, name, LevelOf(place));
    }
}

/// <summary>The level of a pass or a holy land, from afar.</summary>
public sealed class TinyHudHolylandLevelHud : TinyHudLabel<UI_Pop_GuildBuildLevelView>
{
    protected override void Fill(UI_Pop_GuildBuildLevelView view, LodPopDataContent data)
    {
        if (TinyHudStrongHoldHud.LevelOf(data.landObjData) is var level && !IsNew(level))
            return;

        view.m_img_levelbg_PolygonImage.SetVisible(level > 0);
        view.m_lbl_buildlevel_LanguageText.text = $"{level}";
    }
}
