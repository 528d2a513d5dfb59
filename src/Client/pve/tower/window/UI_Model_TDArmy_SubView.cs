/*
 * Carries an army from its card to the field. BeginDrag orders the model, Carry hangs it on the
 * field's drag object once it is loaded, Drag moves that object over the ground and lights the
 * cell, and EndDrag deploys or destroys what is carried. Loading may outlast the drag, so
 * m_begionDrag tells Carry whether a model is still wanted. EndDrag relies on the m_isInField that
 * Drag last worked out.
 */
using Engine.UI;

namespace Client;

/// <summary>An army that the player drags onto the field, as often as he likes.</summary>
public partial class UI_Model_TDArmy_SubView
{
    private const string GroundCollider = "groundCollider";
    private const float HalfLength = 13, HalfWidth = 4;

    private static readonly int s_fieldLayer = Layers.Mask("TDBattle");
    /// <summary>
    /// Cells give offsets of 0 and below, so this one matches none of them.
    /// </summary>
    private static readonly Vector2 s_noCell = Vector2.One;

    /// <summary>
    /// Holds one model at most, as Carry refuses a second; empty while it loads.
    /// </summary>
    private readonly List<SceneObject> m_lstDragGo = [];
    private bool m_begionDrag, m_isInField = true;

    public int ConfigId { get; private set; }

    private static TDWorldContent? Field => Proxy<TDBattleProxy>().TdContent;

    public void Init(int configId)
    {
        ConfigId = configId;
        ClientUtils.LoadSprite(m_img_army_icon_PolygonImage, $"troops_head[troops_head{configId}_1]");
        m_btn_event_UIDrag.onBeginDrag = _ => BeginDrag();
        m_btn_event_UIDrag.onDrag = Drag;
        m_btn_event_UIDrag.onEndDrag = _ => EndDrag();
    }

    private void BeginDrag()
    {
        m_lstDragGo.Clear();
        if (Field == null || Data.Find<TdArmyInfoDefine>(ConfigId) is not { } row)
            return;

        // Has to be set before the load is ordered, since Carry destroys a model that arrives
        // while no drag is on.
        m_begionDrag = true;
        m_img_selected_PolygonImage.SetVisible(true);
        CoreUtils.assetService.InstantiateSlowly(row.armsModel, Carry);
    }

    private void Carry(SceneObject model)
    {
        // Two quick drags can both have their models arrive during the second: the first to come
        // is kept, the other destroyed.
        if (!m_begionDrag || m_lstDragGo.Count > 0 || Field?.TdDragObject is not { } hand)
        {
            CoreUtils.assetService.Destroy(model);
            return;
        }

        model.SetParent(hand);
        model.LocalPosition = Vector3.Zero;
        model.Get<TDModel>()?.Wear(isAlly: true);
        m_lstDragGo.Add(model);
    }

    private void Drag(PointerEvent e)
    {
        if (!m_begionDrag || Field?.TdDragObject is not { } hand)
            return;

        var ray = Proxy<TDBattleProxy>().TdCamera!.ScreenPointToRay(e.Position);
        foreach (var hit in Picking.RaycastAll(ray, s_fieldLayer))
        {
            // The ray may meet other objects of the layer; only the ground moves the hand. If it
            // is not hit, the hand stays where it was and the test below uses that place.
            if (hit.Object.Name != GroundCollider)
                continue;

            hand.Position = hit.Point with { Y = 0 };
            Log.Info($"++++eventData Drag:{hit.Point}");
            break;
        }

        var (x, z) = (hand.LocalPosition.X, hand.LocalPosition.Z);
        m_isInField = x is > -HalfLength and < HalfLength && z is > -HalfWidth and < HalfWidth;
        // The cast cuts to whole cells: x 2.5 and z -1.2 give (int)14.5 = 14 and (int)1.8 = 1, so
        // the offset is (-14, -1).
        Light(m_isInField ? -new Vector2((int)(x + 12), (int)(z + 3)) : s_noCell);
    }

    private void EndDrag()
    {
        if (!m_begionDrag)
            return;

        // Cleared before anything can return, so that a model still loading is destroyed when it
        // comes.
        m_begionDrag = false;
        m_img_selected_PolygonImage.SetVisible(false);
        if (Field?.TdDragObject is not { } hand)
            return;

        Light(s_noCell);
        if (m_isInField)
            Deploy(hand);
        else
            m_lstDragGo.ForEach(CoreUtils.assetService.Destroy);
        // Only forgets the models: deployed ones live on in the field. Deploy reads the list, so
        // this must come after it.
        m_lstDragGo.Clear();
    }

    /// <summary>An army that the finger has dropped before its model was made gets one on the field.</summary>
    private void Deploy(SceneObject hand)
    {
        // Off the hand and onto its parent, at the same place in the world; otherwise the next
        // drag would take it along.
        foreach (var model in m_lstDragGo)
            model.SetParent(hand.Parent, keepWorld: true);
        // The position is local to the hand's parent, the same space as the bounds in Drag. The
        // model is null if it has not loaded yet.
        Notify(CmdConstant.CreateTDObject, new CreateTDObjectData(ConfigId, hand.LocalPosition.XZ(), m_lstDragGo.FirstOrDefault()));
    }

    /// <param name="offset">Of the picture of one cell, which lies over the whole field.</param>
    private static void Light(Vector2 offset) => Field?.SelectedMat?.Properties.SetTextureOffset("_MainTex", offset);
}
