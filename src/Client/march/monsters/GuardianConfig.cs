/*
 * Fills a guardian's places with soldiers, puts a hero on its model and adds doubles when the view
 * is near. Figures arrive through callbacks and pass through Show, which gives them the guardian's
 * current state and colour. Two load handles track what is pending: m_load for soldiers and hero,
 * m_lodLoad for doubles. Dropping figures deprecates the handle and replaces it, so that old
 * requests stay apart from new ones. LoadUnit begins with DestroyUnit, so SetHeroUnit and
 * UpdateLod have to come after it.
 */
using static Client.SpriteAniBase;

namespace Client;

/// <summary>The figures of a guardian: its model, the hero on it, and the soldiers on the places around.</summary>
public sealed class GuardianConfig : MonsterConfig
{
    private const int FarLevel = 2;
    private const float MarkerSize = 0.1f;

    /// <summary>From near by each soldier has a double, so much nearer to the middle.</summary>
    private const float DoubleInwards = 0.7f;

    public ModelNode? m_unitNoTex;
    public TroopNodeDummy? m_unitNoTexDummy, m_unitHeroDummy;

    /// <summary>Marks every place with a cube.</summary>
    public bool m_isDebug;

    private readonly List<SceneObject> m_cubes = [];
    private Color m_unitColor = new(1, 0, 0, 1);
    private AddressAssetInstance m_load = new(), m_lodLoad = new();

    public TroopNode? Hero => m_unitHeroDummy?.UnitNode;

    /// <summary>Of the soldiers and their doubles.</summary>
    public IEnumerable<TroopNodeDummy> Anchors => m_UnitDummys.SelectMany(slot => slot.Anchors);

    public IEnumerable<TroopNode> Soldiers => Anchors.Select(anchor => anchor.UnitNode).OfType<TroopNode>();

    private ENMU_SPRITE_STATE SpriteState => MatrixRow.GetUnitSpriteState(Get<Guardian>()!.State);

    /// <summary>
    /// Only stores the colour. Show reads it when a figure arrives, so those already standing are
    /// not repainted.
    /// </summary>
    public void SetUnitColor(Color color) => m_unitColor = color;

    public void LoadUnit()
    {
        DestroyUnit();
        foreach (var slot in m_UnitDummys)
        {
            // Has to precede Load, which requests an empty path for a lost place. This way the
            // fallen come back too.
            slot.IsLost = false;
            slot.Load(m_load, () => Show(slot.unitDummy.UnitNode!, isHero: false));
        }

        if (m_unitNoTex == null || m_unitNoTexDummy == null)
            return;

        m_unitNoTexDummy.Bind(m_unitNoTex);
        m_unitNoTex.ChangeMoveState(TroopNode.MOVE_STATE.STATIC);
    }

    public void SetHeroUnit(List<int>? heroes)
    {
        // Only the first hero of the list gets a figure. A null or empty list, a missing anchor or
        // a hero already in place changes nothing, so another hero needs DestroyUnit first.
        if (heroes is not [var hero, ..] || Hero != null || m_unitHeroDummy is not { } anchor)
            return;

        FigureLoader.Unit(TroopConfig.GetInstance().ReadUnitPrefabPathByType(hero), m_load, node =>
        {
            anchor.Bind(node);
            m_unitNoTex?.SetBindGameObject(anchor.Object);
            Show(node, isHero: true);
        });
    }

    public void UpdateLod(int lod)
    {
        // Doubles are dropped even if the level is unchanged. Levels 0 and 1 then get new ones,
        // while from 2 on single soldiers remain.
        RemoveLodUnit();
        if (lod < FarLevel)
            AddLodUnit(lod);
    }

    public void AddLodUnit(int lod)
    {
        foreach (var slot in m_UnitDummys)
        {
            // A soldier 5 away from the middle gets its double at 4.3.
            slot.LoadDouble(0, m_lodLoad, Vectors.MoveTowards(slot.Object.LocalPosition, Vector3.Zero, DoubleInwards), anchor =>
            {
                anchor.UnitNode!.Get<SpriteAniBase>()?.SetCurLodForParticle(lod);
                Show(anchor.UnitNode, isHero: false);
            });
        }
    }

    public void RemoveLodUnit()
    {
        m_lodLoad.IsDeprecated = true;
        m_lodLoad = new();
        Array.ForEach(m_UnitDummys, static slot => slot.DestroyDoubles());
    }

    /// <summary>Of equally near places the first; -1 without any.</summary>
    public int GetClosestIdx(List<int> places, Vector3 position) =>
        places.Count == 0 ? -1 : places.MinBy(place => Vector3.Distance(m_UnitDummys[place].Object.Position, position));

    /// <summary>Gives each soldier the free place that is nearest to where it stands.</summary>
    public void Remap()
    {
        TroopNode[] nodes = [.. m_UnitDummys.Select(slot => slot.unitDummy.UnitNode).OfType<TroopNode>()];
        List<int> free = [.. Enumerable.Range(0, m_UnitDummys.Length).Where(place => !m_UnitDummys[place].IsLost)];
        // All places are emptied before the first is refilled; otherwise one that its soldier
        // leaves and nobody takes would still refer to it.
        Array.ForEach(m_UnitDummys, static slot => slot.unitDummy.UnitNode = null);
        foreach (var node in nodes)
        {
            // Soldiers choose in the order of their places, so an earlier one can take the spot
            // nearest to a later one. Each needs a free place, as an empty list yields -1, which
            // is no index.
            var place = GetClosestIdx(free, node.Object.Position);
            free.Remove(place);
            m_UnitDummys[place].unitDummy.UnitNode = node;
            node.SetDummy(m_UnitDummys[place].unitDummy);
        }
    }

    /// <summary>The soldiers and the hero go, also those that are still to come. The model stays.</summary>
    public void DestroyUnit()
    {
        m_load.IsDeprecated = true;
        m_load = new();
        RemoveLodUnit();
        DestroyUnits();
        m_unitHeroDummy?.DestroyUnit();
    }

    public void Reset()
    {
        DestroyUnit();
        m_unitNoTex?.PutOnAnchor();
        m_unitNoTex?.ClearSkillEffect();
    }

    protected override void OnUpdate()
    {
        if (m_isDebug == m_cubes.Count > 0)
            return;

        m_cubes.ForEach(static cube => cube.Destroy());
        m_cubes.Clear();
        foreach (var slot in m_isDebug ? m_UnitDummys : [])
        {
            m_cubes.Add(new SceneObject("Cube", slot.Object) { LocalScale = new Vector3(MarkerSize) });
            m_cubes[^1].Add(new MeshRenderer { Mesh = Primitives.Cube });
        }
    }

    protected override void OnDestroy() => m_load.IsDeprecated = m_lodLoad.IsDeprecated = true;

    private void Show(TroopNode node, bool isHero)
    {
        node.SetSpriteLoigicalState(SpriteState);
        node.ChangeMoveState(TroopNode.MOVE_STATE.STATIC);
        MatrixRow.Paint(node, m_unitColor, isHero);
    }
}
