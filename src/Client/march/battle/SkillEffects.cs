/*
 * Play turns a cast into what is seen and heard. ShowArea comes first, whoever casts; then a drawn
 * fighter acts the skill with its own figures, and any other caster has an effect played at the
 * object where it is shown. Areas arrive through a callback and are kept per caster until End or
 * Clear removes them, so a second one for the same caster is refused both before and after
 * loading.
 */
namespace Client;

/// <summary>What a cast skill puts on the map: its area in the caster's colour, its sound, and its blow.</summary>
internal sealed class SkillEffects
{
    /// <summary>
    /// The division drops the last two digits of a skill's id, so that its levels share a row:
    /// 10203 and 10204 both give 102.
    /// </summary>
    private const int LevelsOfSkill = 100, Announced = 99;
    private const double AreaSeconds = 2;

    /// <summary>The scale of an area's sprite for each unit of the skill's range.</summary>
    private const float AreaScale = 0.47f;

    /// <summary>Each caster shows one at a time.</summary>
    private readonly Dictionary<long, SceneObject> m_areas = [];

    private AddressAssetInstance m_loads = new();

    private static WorldMapLogicMgr Map => WorldMapLogicMgr.Instance;

    public static EffectInfoDefine? RowOf(int skillId) => Data.Find<EffectInfoDefine>(skillId / LevelsOfSkill);

    /// <summary>Whether a captain casts it, as against an ordinary blow or a passive skill.</summary>
    public static bool IsAnnounced(int skillId) => Data.Find<SkillsDefine>(skillId)?.action_type == Announced;

    /// <summary>
    /// Red is the answer whenever no colour can be settled: no owner, fewer than four parts in the
    /// setting, or a text that does not parse. The fourth part has to be there but is not used.
    /// </summary>
    public static Color GetCombatAlignColor(LandObjDataBase caster)
    {
        var red = new Color(1, 0, 0, 1);
        if (caster is not IEntityOwnerData owner
            || Data.Config.combatAlignColors.Split('|', StringSplitOptions.RemoveEmptyEntries) is not [var own, var enemy, var ally, _, ..])
            return red;

        var (player, marches) = (Proxy<PlayerProxy>(), Proxy<TroopProxy>());
        // Two players whose guild id is 0 must not count as allies.
        var isAllied = owner.GuildId > 0 && owner.GuildId == player.GuildId;
        // Land of the player's guild shows as his own only while his own march is stationed there,
        // and otherwise as allied.
        var html = caster switch
        {
            { objectType: RssType.Troop or RssType.City } => owner.PlayerRid == player.Rid ? own : isAllied ? ally : enemy,
            { ClaimsLand: true } =>
                !isAllied ? enemy : marches.IsPlayOwnTroop(marches.GetStationingArmyId(caster.objectId)) ? own : ally,
            ArmyLandObjData { objectType: RssType.Expedition } army => army.IsEnemy ? enemy : own,
            _ => null,
        };
        return Color.TryParse(html, out var color) ? color : red;
    }

    public void Clear()
    {
        // Loads under way were given this instance, so the mark reaches them; later loads get a
        // fresh one.
        m_loads.IsDeprecated = true;
        m_loads = new();
        foreach (var area in m_areas.Values)
            CoreUtils.assetService?.Destroy(area);
        m_areas.Clear();
    }

    public void Play(long id, int skillId, long targetId)
    {
        if (TroopHelp.GetLandObjData(id) is not ({ } caster and IArmyData army))
            return;

        ShowArea(caster, skillId, targetId);
        if (caster is FightingLandObjData && caster.gameobject.Exists())
            Map.TroopMgr?.TriggerSkillS(id, $"{(Map.TroopMgr.isVicePlaySkill(id, skillId) ? army.DeputyHeroId : army.MainHeroId)}");
        else
            PlayAtBuilding(FightAnchor.ShownId(id), skillId, targetId);
    }

    private static void PlayAtBuilding(long id, int skillId, long targetId)
    {
        if (Data.Find<HeroSkillDefine>(skillId / LevelsOfSkill) is { } skill
            && FightAnchor.GetTargetGameObject(id, out _) is { } building && FightAnchor.GetTargetGameObject(targetId, out _) is { } target)
            FigureEffects.Play(skill.armyEffect, building.Position, TroopHelp.GetAngle(building.Position, target.Position));
    }

    private void ShowArea(LandObjDataBase caster, int skillId, long targetId)
    {
        if (RowOf(skillId) is not { } effect || Data.Find<SkillsDefine>(skillId) is not { } skill)
            return;

        // One of the two is often beyond the edge of the view, and then not drawn.
        var id = caster.objectId;
        var (source, target) = (FightAnchor.GetTargetGameObject(id, out var isBuilding), FightAnchor.GetTargetGameObject(targetId, out _));
        if (source == null || target == null)
        {
            Log.Info(source == null ? $"部队实体不存在，请检查{id}" : $"敌方部队实体不存在，请检查{targetId}");
            return;
        }

        // Comes before the test for a running area, so a repeated cast is heard even while the
        // earlier area is still shown.
        if (effect.sound != "" && FigureEffects.IsInView(source))
            AudioManager.Instance.Play3DSound(effect.sound, source);
        if (effect.effectArea == "" || m_areas.ContainsKey(id))
            return;

        // Taken at the cast: the area is laid where its caster stood then, even if it loads late
        // and the caster has marched on.
        var (place, color) = (source.Position, GetCombatAlignColor(caster));
        var yaw = isBuilding ? TroopHelp.GetAngle(place, target.Position) : source.Angles.Y;
        CoreUtils.assetService.Instantiate(effect.effectArea, Lay, m_loads);

        void Lay(SceneObject area)
        {
            // Two casts can both pass the earlier test while their areas load. The first to arrive
            // is kept.
            if (!m_areas.TryAdd(id, area))
            {
                CoreUtils.assetService.Destroy(area);
                return;
            }

            FigureEffects.Place(area, place, yaw);
            var mark = area.GetInChildren<SpriteRenderer>();
            mark?.Color = color.WithAlpha(mark.Color.A);
            // A range of 5000 gives a scale of 5000 / 1000 * 0.47 = 2.35 on all three axes.
            if (skill.skill_target_range is [var range, ..])
                mark?.Object.LocalScale = new Vector3(range / 1000f * AreaScale);
            else
                Log.Error($"skillsDefine技能范围配置存在问题，请检查{skillId}");
            Timer.Start(AreaSeconds, End, owner: area);

            void End()
            {
                m_areas.Remove(id);
                CoreUtils.assetService.Destroy(area);
            }
        }
    }
}
