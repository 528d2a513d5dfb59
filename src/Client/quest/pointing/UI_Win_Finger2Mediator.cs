namespace Client;

/// <summary>The two places of the world between which a finger shows a drag.</summary>
public sealed class Finger2ViewData
{
    public Vector3 BeginWorldPos;
    public Vector3 EndWorldPos;
}

/// <summary>Slides a finger from one place of the world to another, again and again, until its opener closes it.</summary>
public sealed class UI_Win_Finger2Mediator(SceneObject go) : WindowMediator<UI_Win_Finger2View>(go)
{
    private const float SlideSeconds = 1;

    private float m_moveTime;

    public override void Update()
    {
        m_moveTime += Time.Delta;
        if (m_moveTime >= SlideSeconds)
            m_moveTime = 0;
        MoveFinder();
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        MoveFinder();
    }

    private void MoveFinder()
    {
        if (view.data is not Finger2ViewData drag)
            return;

        var place = Vector3.Lerp(drag.BeginWorldPos, drag.EndWorldPos, m_moveTime / SlideSeconds);
        view.m_img_arrow_PolygonImage.RectTransform.AnchoredPosition =
            UIHelper.LocalPointOf(place, WorldMainCamera.Instance?.GetCamera(), view.m_pl_arrow);
    }
}
