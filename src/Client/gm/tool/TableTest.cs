/*
 * Times two passes over one fixed list of tables, first loading and then converting. Each entry of
 * s_tables pairs the two actions for one type, built by Of, and Measure runs one half of every
 * pair and logs the total. The work is done on the calling thread, so the caller waits until both
 * passes are over.
 */
namespace Client;

/// <summary>Loads most tables and converts all their rows, and logs how long that has taken.</summary>
public static class TableTest
{
    /// <summary>
    /// Building this list loads nothing, since it holds just delegates. A table that is not entered
    /// here is left out of both figures, so a new one has to be added by hand to be measured.
    /// </summary>
    private static readonly (Action Load, Action Convert)[] s_tables =
    [
        Of<ActivityDefine>(), Of<ActivityConversionTypeDefine>(), Of<ActivityEndHandingDefine>(),
        Of<ActivityInfernalDefine>(), Of<AllianceBuildingDataDefine>(), Of<AllianceBuildingTypeDefine>(),
        Of<AllianceDonateRankingDefine>(), Of<AllianceGiftLevelDefine>(), Of<AllianceGiftRewardDefine>(),
        Of<AllianceGiftTypeDefine>(), Of<AllianceLanguageSetDefine>(), Of<AllianceMemberDefine>(),
        Of<AllianceMemberJurisdictionDefine>(), Of<AllianceOfficiallyDefine>(), Of<AllianceShopItemDefine>(),
        Of<AllianceSignDefine>(), Of<AllianceStudyDefine>(), Of<AllianceTreasureDefine>(), Of<AnnouncementDefine>(),
        Of<TroopDefine>(), Of<TroopSkillDefine>(), Of<BuffTypeDefine>(), Of<AudioConfig3dDefine>(),
        Of<CityUnionLvDefine>(), Of<BuildingCastleDefine>(), Of<CityWallLvDefine>(), Of<QuantityDefine>(),
        Of<BuildingFreightDefine>(), Of<CityArrowtowerLvDefine>(), Of<CityHospitalLvDefine>(),
        Of<CityBuildingLevelDefine>(), Of<BuildingMenuDataDefine>(), Of<CityModelDataDefine>(),
        Of<CityResourcesLvDefine>(), Of<BuildingScoutCampDefine>(), Of<BuildingStorageDefine>(),
        Of<CityPoliceofficeLvDefine>(), Of<CityCastleLvDefine>(), Of<CityBuildingDefine>(), Of<CameraParamLodDefine>(),
        Of<ChatChannelDefine>(), Of<ChatEmojiDefine>(), Of<CityAgeSizeDefine>(), Of<NormalStatusDefine>(),
        Of<ChooseInfluenceDefine>(), Of<ConfigDefine>(), Of<CurrencyDefine>(), Of<EffectInfoDefine>(),
        Of<EquipAttDefine>(), Of<EquipComposeDefine>(), Of<EquipDefine>(), Of<EquipMaterialDefine>(),
        Of<EquipMaterialGroupDefine>(), Of<EvolutionMilestoneDefine>(), Of<EvolutionRankRewardDefine>(),
        Of<ExpeditionHeadDefine>(), Of<ExpeditionShopDefine>(), Of<GameSpriteDefine>(), Of<GuideDefine>(),
        Of<GuideDialogDefine>(), Of<GuideExDefine>(), Of<HelpTipsDefine>(), Of<HeroDefine>(), Of<HeroUpDefine>(),
        Of<HeroSkillDefine>(), Of<SkillUpDefine>(), Of<HeroStarupDefine>(), Of<HeroStarExpDefine>(),
        Of<HeroTalentGainTreeDefine>(), Of<HeroTalentTypeDefine>(), Of<HyperLinkDefine>(), Of<TransformGemDefine>(),
        Of<ItemDefine>(), Of<ItemGetDefine>(), Of<JumpTypeDefine>(), Of<LanguageDefine>(), Of<LanguageImgDefine>(),
        Of<LanguageServerDefine>(), Of<LanguageSetDefine>(), Of<LoadTipsDefine>(), Of<MailDefine>(),
        Of<MailLevelLimitDefine>(), Of<MapItemTypeDefine>(), Of<OpenLodUiDefine>(), Of<OpenUiDefine>(),
        Of<PlayerHeadDefine>(), Of<PriceDefine>(), Of<PushMessageDataDefine>(), Of<PushMessageGroupDefine>(),
        Of<QualitySetDefine>(), Of<RallyTimesDefine>(), Of<RechargeDailySpecialDefine>(), Of<RechargeFirstDefine>(),
        Of<RechargeFundDefine>(), Of<RechargeGemMallDefine>(), Of<RechargeLimitTimeBagDefine>(), Of<RechargeListDefine>(),
        Of<RechargeSaleDefine>(), Of<RechargeSupplyDefine>(), Of<ResourceGatherTypeDefine>(),
        Of<ResourcesPlunderLossDefine>(), Of<ResourceZoneLevelDefine>(), Of<SkillStatusDefine>(), Of<SnsEntranceDefine>(),
        Of<SquareMaxNumberDefine>(), Of<SquareNumberBySumDefine>(), Of<SquareOffsetDefine>(), Of<SquareRowWidthDefine>(),
        Of<SquareSpacingDefine>(), Of<ScienceDefine>(), Of<ScienceDataDefine>(), Of<SystemOpenDefine>(),
        Of<TaskActivityRewardDefine>(), Of<TaskDailyDefine>(), Of<TaskMainDefine>(), Of<TaskSideDefine>(),
        Of<TavernProbilityDefine>(), Of<UnitMaxBeAttackedDefine>(), Of<UnitViewDefine>(), Of<VillageRewardDataDefine>(),
        Of<VipAttDefine>(), Of<VipDefine>(), Of<VipDayPointDefine>(),
    ];

    /// <summary>
    /// The whole list is loaded before any table is converted. In the other order, the time for
    /// converting could take in loading that QueryRecords sets off, and the two figures could no
    /// longer be told apart.
    /// </summary>
    public static void TestTable()
    {
        // The lambda picks which half of each pair to run, so that both passes share one loop and
        // one way of measuring.
        Measure("LoadAllTable", static table => table.Load);
        Measure("ConvertAllTable", static table => table.Convert);
    }

    /// <summary>
    /// The type argument is fixed inside the two lambdas, which lets tables of different types
    /// stand in one array. What the queries return is dropped, as the time they take is what
    /// counts.
    /// </summary>
    private static (Action Load, Action Convert) Of<T>() where T : class =>
        (static () => CoreUtils.dataService.QueryTable<T>(), static () => CoreUtils.dataService.QueryRecords<T>());

    /// <summary>
    /// There is no catch here: a table that throws ends its pass before the figure is logged, and
    /// if that happens while loading, the converting pass does not start either.
    /// </summary>
    private static void Measure(string name, Func<(Action Load, Action Convert), Action> step)
    {
        // The start is taken anew in each call, so the second figure does not include the first.
        var start = Time.RealNow;
        foreach (var table in s_tables)
            step(table)();
        // The subtraction comes before the cast, so that just the short span is narrowed to float
        // and not the running clock, which would lose its small fractions as it grows.
        CoreUtils.logService.Info($"{name}:{(float)(Time.RealNow - start)}", Color.Green);
    }
}
