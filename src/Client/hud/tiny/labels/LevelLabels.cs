namespace Client;

/// <summary>The shield that mines and barbarian forts share.</summary>
internal static class LevelShield
{
    public static void Show(UI_Tip_WorldObjectRssLevelView view, long level, string shield)
    {
        ClientUtils.LoadSprite(view.m_img_bg_PolygonImage, shield);
        view.m_lbl_level_LanguageText.text = $"{level}";
    }
}

/// <summary>The level of a mine.</summary>
public sealed class TinyHudRssHud_1 : TinyHudLabel<UI_Tip_WorldObjectRssLevelView>
{
    protected override void Fill(UI_Tip_WorldObjectRssLevelView view, LodPopDataContent data)
    {
        if (Data.Find<ResourceGatherTypeDefine>(data.landObjData.configId) is { } row && IsNew(row.level))
            LevelShield.Show(view, row.level, "ui_map[pl_map_levelBg]");
    }
}

/// <summary>The level of a barbarian fort.</summary>
public sealed class TinyHudBarbarCityHud_1 : TinyHudLabel<UI_Tip_WorldObjectRssLevelView>
{
    protected override void Fill(UI_Tip_WorldObjectRssLevelView view, LodPopDataContent data)
    {
        if (IsNew(data.cityLevel))
            LevelShield.Show(view, data.cityLevel, "ui_map[pl_map_levelBg_foe]");
    }
}

/// <summary>The level of a band of barbarians, and a skull once it is beaten.</summary>
public sealed class TinyHudBarbarianHud_1 : TinyHudLabel<UI_Tip_WorldObjectBarbarianLevelView>
{
    protected override void Fill(UI_Tip_WorldObjectBarbarianLevelView view, LodPopDataContent data)
    {
        var isBeaten = (TroopDataHelp.GetArmyStatus(data.landObjData) & (long)ArmyStatus.MONSTER_FAILED) != 0;
        view.m_UI_Tip_ComBuildState.gameObject.SetActive(isBeaten);
        if (!IsNew(data.cityLevel))
            return;

        view.m_lbl_level_LanguageText.text = $"{data.cityLevel}";
        if (data.cityLevel == 0)
            Log.Warning($"++++monsterData lv = 0 id:{data.objectId}");
    }
}

/// <summary>The mark of a guardian or a summoned monster, in place of a level.</summary>
public sealed class TinyHudGuardianHud_1 : TinyHudLabel<UI_Tip_GuardianLevelView>
{
    protected override void Fill(UI_Tip_GuardianLevelView view, LodPopDataContent data) => ClientUtils.LoadSprite(
        view.m_img_bg_PolygonImage, (data.landObjData as BarbarianLandObjData)?.monsterDefine?.subscriptIcon, isNativeSize: true);
}
