using static Client.ENMU_FORMATION_STATE;

namespace Client;

/// <summary>
/// A march, a scout, a caravan or a band of barbarians: a block of rows for its heroes and for each arm, one behind another.
/// </summary>
public sealed partial class Troop : MapFormation
{
    /// <summary>From this level of detail on there are no figures.</summary>
    public const int HiddenLevel = 3;

    private const int OrdersOfTexture = 10;
    private const float Sector = 45;

    /// <summary>A fighting formation that is put farther off than this walks there.</summary>
    private const float StepInFight = 0.2f;

    /// <summary>With less of the server's second left than this, its figures keep the speed that they have.</summary>
    private const float WholeTick = 0.9f;

    private static readonly Dictionary<string, int> s_armyTexToOrder = [];
    private static readonly Dictionary<Color, int> s_armyColorToOrder = [];

    /// <summary>It pursues its enemy, and so strikes while it walks. Set it before the state.</summary>
    public bool m_bIsFlowupBattle;

    /// <summary>It walks to its place around its enemy.</summary>
    public bool m_isSlotMove;

    private Vector3 m_baseColliderSize;
    private float m_minRotateAngle = Sector / 2;

    public Color FormationColor { get; private set; } = new(1, 0, 0, 1);

    public bool IsSimpleMode { get; private set; }

    /// <summary>It goes on its way, but shows nothing and takes no taps.</summary>
    public bool IsHidden
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            Get<BoxCollider>()?.Enabled = !value;
            UpdateDust();
            ForEachRow(static row => row.RebuildNow());
        }
    }

    private protected override bool ShowsHits =>
        !IsHidden && GetCurrentLodLevel() < HiddenLevel && !IsSimpleMode && !FigureTicker.IsCrowded;

    private protected override bool ShowsDust => State == MOVE && ShowsHits;

    public static void SwitchShowModeS(Troop troop, string des, Color color, bool isSampleMode, bool isSampleModeMissRally) =>
        troop.SwitchShowMode(des, color, isSampleMode, isSampleModeMissRally);

    public static void SetHeroLevelUpEffectiveS(Troop? troop, string effect) => troop.OrNull()?.SetHeroLevelUpEffective(effect);

    /// <summary>One sorting order for each mask and colour, so that all such figures on screen are one draw.</summary>
    public static int GetLayerOrder(string maskName, Color color, int offset) =>
        offset + (OrdersOfTexture * GetSpriteTextureOrder(maskName)) + GetSpriteColorOrder(color);

    public static int GetSpriteTextureOrder(string maskName) => maskName.Length == 0 ? 0 : NumberIn(s_armyTexToOrder, maskName);

    public static int GetSpriteColorOrder(Color color) => NumberIn(s_armyColorToOrder, color);

    public override void SetState(ENMU_FORMATION_STATE state, Vector2 current, Vector2 target, float speed)
    {
        if (state == MOVE)
            speed = ValidSpeed(speed);

        var (rowSpeed, isMoveAtk) = (speed, false);
        var distance = Vector2.Distance(Object.Position.XZ(), current);
        if (state == FIGHT && distance > StepInFight && m_atkStep != AtkStep.None)
        {
            isMoveAtk = true;
            if (Common.s_ticktick * speed > distance)
                rowSpeed = Common.s_ticktick < WholeTick ? 0 : distance / Common.s_ticktick;
        }
        else if (state == FIGHT)
        {
            current = Object.Position.XZ();
            isMoveAtk = current != target && IsSharpTurn(target - current);
        }

        foreach (var row in m_row_dict.Values)
            row.SetState(state, rowSpeed, isMoveAtk);
        InitPoisition(current, target);
        TransformAtkFormation(state, isForced: false);
        UpdateAtkEffectState(state);
        Enter(state, current, target, speed);
    }

    public override void InitPoisition(Vector2 current, Vector2 target)
    {
        base.InitPoisition(current, target);
        ForEachRow(static row => row.WakeUnits());
    }

    public override void SetRadius(float radius)
    {
        base.SetRadius(radius == 0 ? 1 : radius);
        m_minRotateAngle = 23 - (1.5f * m_formation_radius);
    }

    /// <summary>Width and depth are factors of the template's; the height is taken as it is.</summary>
    public void SetColliderSize(Vector3 size) => Get<BoxCollider>()?.Size = size * (m_baseColliderSize with { Y = 1 });

    public void SetSlotMove(bool isSlotMove) => m_isSlotMove = isSlotMove;

    public override void FadeIn() => ForEachRow(static row => row.FadeIn());

    public override void FadeOut() => ForEachRow(static row => row.FadeOut());

    public void AddTroopRoutTipEffect() => ForEachRow(static row => row.PlayDeadParticles());

    public void SetFormationColor(Color color)
    {
        FormationColor = color;
        ForEachRow(row => row.UpdateUnitColor(color));
    }

    public void SetHeroLevelUpEffective(string effect) => HeroBlock?.SetEffectOnUnit(effect);

    public override void TriggerSkill(string heroId, bool isChase = false)
    {
        if (int.TryParse(heroId, out var id))
            m_row_dict.GetValueOrDefault(MatrixRow.Heroes)?.HeroSkillAni(id, isChase);
    }

    /// <summary>Where its captain is drawn; its own middle while it shows none.</summary>
    public override Vector3 GetShowPosition() =>
        HeroBlock?.GetShowPosition() is { } place && place != Vector3.Zero ? place : Object.Position;

    /// <summary>Blocks that are still to come are built for the zoom that they find.</summary>
    public override void UpdateLod()
    {
        if (!IsLodChanged() || m_row_dict.Count == 0)
            return;

        UpdateDust();
        TroopLodMgr.Instance?.AddUpdateFormationRequest(this);
    }

    public override void UpdateLodNow()
    {
        ForEachRow(static row => row.ForceUpdateLod());
        TransformAtkFormation(State, isForced: false);
        CloseUpAgain();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_baseColliderSize = Get<BoxCollider>()?.Size ?? default;
    }

    protected override void OnDespawnAction()
    {
        DestroyRows();
        Get<BoxCollider>()?.Size = m_baseColliderSize;
        (IsHidden, IsSimpleMode, m_bIsFlowupBattle, m_isSlotMove) = (false, false, false, false);
        base.OnDespawnAction();
    }

    private static int NumberIn<T>(Dictionary<T, int> numbers, T key) where T : notnull =>
        numbers.TryGetValue(key, out var number) ? number : numbers[key] = numbers.Count + 1;

    /// <summary>Whether its figures would show another facing, or stand far from their new places.</summary>
    private bool IsSharpTurn(Vector2 direction)
    {
        var (before, after) = (Heading(Object.Forward.XZ()), Heading(direction));
        return SectorOf(before) != SectorOf(after) || MathF.Abs(TroopNode.GetAngle180(Object.Forward.XZ(), direction)) > m_minRotateAngle;

        static float Heading(Vector2 way) => Common.GetAngle360(Vector2.UnitY, way);

        static int SectorOf(float heading) => SpriteAniBase.ConvertToSpriteDirection(heading) % 360;
    }
}
