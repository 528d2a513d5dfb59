namespace Client;

/// <summary>
/// Figures that stand, walk and fight on the map as one body. It walks straight from point to point by itself, raising dust, and shows
/// its blows. A point is (x, z) in client units.
/// </summary>
public abstract class MapFormation : LevelDetailBase
{
    public ENMU_FORMATION_TYPE m_formation_type;

    /// <summary>The effect of the blows of the player's enemies, and that of the blows which an enemy takes.</summary>
    public string m_beHitEffect = "", m_beHitEffectEnemy = "";
    public AtkEffectParam m_atk_effect_param = new();
    public string m_move_smoke_particle_str = "";
    public float m_formation_radius = 1;
    public string m_movableStr = "moved";

    private protected readonly HitBursts m_hits = new();
    private protected float m_move_speed = 1;

    private Vector2 m_start_pos, m_target_pos;
    private float m_move_timer, m_move_time;
    private ENUM_FORMATION_CAMP m_camp;
    private string? m_curBeHitEffect;
    private string m_custom_move_smoke_particle_str = "";
    private SceneObject? m_move_smoke;

    public ENMU_FORMATION_STATE State { get; private set; }

    /// <summary>Whether it waits with <see cref="TroopLodMgr"/>.</summary>
    internal bool IsQueued { get; set; }

    private protected abstract bool ShowsHits { get; }

    private protected abstract bool ShowsDust { get; }

    private string Dust => m_custom_move_smoke_particle_str is { Length: > 0 } custom ? custom : m_move_smoke_particle_str;

    public static void InitPositionS(MapFormation formation, Vector2 current, Vector2 target) => formation.InitPoisition(current, target);

    public static void InitFormationS(MapFormation formation, string des, Color color) => formation.InitFormation(des, color);

    public static void SetFormationInfoS(MapFormation formation, string des) => formation.SetFormationInfo(des);

    public static void SetStateS(MapFormation formation, ENMU_FORMATION_STATE state, Vector2 current, Vector2 target, float speed) =>
        formation.SetState(state, current, target, speed);

    public static void SetRadiusS(MapFormation? formation, float radius) => formation.OrNull()?.SetRadius(radius);

    public static void SetCampS(MapFormation? formation, ENUM_FORMATION_CAMP camp) => formation.OrNull()?.SetCamp(camp);

    public static void SetBeAtkEffectCampS(MapFormation? formation) => formation.OrNull()?.SetBeAtkEffectCamp();

    public static void TriggerSkillS(MapFormation? formation, string heroId, bool isChase = false) =>
        formation.OrNull()?.TriggerSkill(heroId, isChase);

    public static void SetTargetMovableS(MapFormation? formation, string tag) => formation.OrNull()?.m_movableStr = tag;

    public static Vector3 GetShowPositionS(MapFormation formation) => formation.GetShowPosition();

    public static void FadeIn_S(MapFormation formation) => formation.FadeIn();

    public static void FadeOut_S(MapFormation formation) => formation.FadeOut();

    public ENMU_FORMATION_TYPE GetFormationType() => m_formation_type;

    /// <summary>Stands on the one point and faces the other.</summary>
    public virtual void InitPoisition(Vector2 current, Vector2 target)
    {
        Object.Position = PosHelper.UnitV2ToClientUnitV3(current);
        Object.Forward = PosHelper.UnitV2ToClientUnitV3((target - current).Normalized());
    }

    /// <param name="des">As <see cref="SquareHelper"/> writes it.</param>
    /// <param name="color">Its owner's.</param>
    public abstract void InitFormation(string des, Color color);

    /// <summary>Thins it out to new counts. It never grows.</summary>
    public abstract void SetFormationInfo(string des);

    /// <summary>Puts it on the current point, facing the target. In the state MOVE it walks there, and then marks time.</summary>
    public abstract void SetState(ENMU_FORMATION_STATE state, Vector2 current, Vector2 target, float speed);

    public abstract void TriggerSkill(string heroId, bool isChase = false);

    public abstract Vector3 GetShowPosition();

    public abstract void FadeIn();

    public abstract void FadeOut();

    /// <summary>Builds its figures anew for the present zoom.</summary>
    public abstract void UpdateLodNow();

    public virtual void SetRadius(float radius)
    {
        m_formation_radius = radius;
        UpdateDust();
    }

    public void SetCamp(ENUM_FORMATION_CAMP camp)
    {
        m_camp = camp;
        SetBeAtkEffectCamp();
    }

    public void SetBeAtkEffectCamp() => m_curBeHitEffect = m_camp == ENUM_FORMATION_CAMP.Enemy ? m_beHitEffect : m_beHitEffectEnemy;

    public void SetCustomMoveSmoke(string effect)
    {
        if (effect == Dust)
            return;

        DestroyDust();
        m_custom_move_smoke_particle_str = effect;
        LoadDust();
    }

    /// <summary>A formation that should walk at no speed does so at 1.</summary>
    internal static float ValidSpeed(float speed)
    {
        if (speed != 0)
            return speed;

        Log.Warning("Square : invalid move_speed");
        return 1;
    }

    protected override void OnUpdate()
    {
        if (State == ENMU_FORMATION_STATE.MOVE && m_move_time != 0)
            Walk();
        if (m_hits.IsRunning && ShowsHits)
            m_hits.Step(Object, m_atk_effect_param, m_formation_radius, m_curBeHitEffect ?? m_beHitEffect);
    }

    protected override void OnSpawnAction()
    {
        LoadDust();
        base.OnSpawnAction();
    }

    protected override void OnDespawnAction()
    {
        DestroyDust();
        m_hits.Stop();
        (State, m_move_speed, m_curBeHitEffect, m_custom_move_smoke_particle_str) = (ENMU_FORMATION_STATE.IDLE, 1, null, "");
        base.OnDespawnAction();
    }

    private protected void Enter(ENMU_FORMATION_STATE state, Vector2 current, Vector2 target, float speed)
    {
        (State, m_start_pos, m_target_pos) = (state, current, target);
        if (state == ENMU_FORMATION_STATE.MOVE)
            (m_move_timer, m_move_time) = (0, Vector2.Distance(current, target) / (m_move_speed = speed));
        UpdateDust();
    }

    private protected void UpdateDust()
    {
        m_move_smoke?.LocalScale = new Vector3(m_formation_radius);
        m_move_smoke?.SetActive(ShowsDust);
    }

    /// <summary>It ends exactly on its target, where the path's next leg is begun.</summary>
    private void Walk()
    {
        var share = (m_move_timer += Time.UnscaledDelta) / m_move_time;
        if (share >= 1)
            m_move_time = 0;
        Object.Position = PosHelper.UnitV2ToClientUnitV3(share >= 1 ? m_target_pos : m_start_pos + ((m_target_pos - m_start_pos) * share));
    }

    private void LoadDust()
    {
        var wanted = Dust;
        FigureEffects.Attach(wanted, Object, dust =>
        {
            if (wanted != Dust || m_move_smoke != null)
            {
                CoreUtils.assetService.Destroy(dust);
                return;
            }

            (m_move_smoke, dust.LocalRotation) = (dust, Quaternion.Identity);
            UpdateDust();
        });
    }

    private void DestroyDust()
    {
        CoreUtils.assetService?.Destroy(m_move_smoke);
        m_move_smoke = null;
    }
}
