using Engine.UI;

namespace Client;

/// <summary>
/// Points at a row of the main screen's list until the player touches the screen or something else goes on. Touches pass through, and
/// the main screen closes the window when asked.
/// </summary>
public sealed class UI_Win_SelfDefineGuideMediator(SceneObject go) : WindowMediator<UI_Win_SelfDefineGuideView>(go)
{
    private const int FromTheLeft = 4, FromTheRight = 8;

    /// <summary>The frame stands around the row, not on its text.</summary>
    private const float FrameRoom = 14;

    /// <summary>The list is at the screen's edge, and the hand comes from its other side.</summary>
    private static int HandSide => LanguageUtils.IsArabic() ? FromTheLeft : FromTheRight;

    private ListView.ListItem? Item => view.data is SelfGuideListType row ? row.list.OrNull()?.GetItemByIndex(row.index) : null;

    /// <summary>Asked for each time: a list that is filled anew gives its rows other objects.</summary>
    private SceneObject? Target => Item?.go.OrNull();

    public override void Update()
    {
        if (Input.PointerPressed || Target?.ActiveInHierarchy != true
            || FindMediator<MainInterfaceMediator>()?.CheckinIsTerruptionBreak() != false)
        {
            Notify(CmdConstant.CloseIdleMainTaskGuide);
            return;
        }

        Place();
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        view.m_img_fullMask_PolygonImage.SetVisible(false);
        view.m_pl_content.SetVisible(false);

        // The next update asks for the end.
        if (Target == null)
        {
            if (view.data is SelfGuideListType row)
                Log.Error($"selfGuideListType.list is null:{row.list},{Item},,{Item?.go}");
            Log.Error("WinFocus -> 目标指引物体为空");
            return;
        }

        view.m_pl_content.SetVisible(true);
        PointingHand.Turn(view.m_pl_arrow, view.m_pl_arrow_rotation, HandSide);
        Place();
    }

    private void Place()
    {
        var (frame, bounds) = (view.m_img_target_PolygonImage.RectTransform, Target!.Rect()!.BoundsIn(view.m_pl_content));
        (frame.AnchoredPosition, frame.Size) = (bounds.Center, bounds.Size + new Vector2(FrameRoom));
        PointingHand.Place(view.m_pl_arrow, view.m_pl_arrow_rotation, frame, HandSide);
    }
}
