namespace Client;

/// <summary>The plate of a map object's pop-up: it stands beside its object, and has a front page and a description.</summary>
public partial class UI_Model_MapPopup_SubView
{
    private const float GroundGap = 100;
    private const int Sideways = 2;

    /// <summary>Keeps the line of messages at the screen's lower edge free.</summary>
    private const float MessageLine = 44;

    private PolygonImage? m_picture;

    /// <summary>On which side of its object it stands.</summary>
    private (bool IsBeside, bool IsBefore)? m_side;

    private SceneObject Left => m_img_arrowSideL_PolygonImage.Object;

    private SceneObject Right => m_img_arrowSideR_PolygonImage.Object;

    private SceneObject Top => m_img_arrowSideTop_PolygonImage.Object;

    private SceneObject Bottom => m_img_arrowSideButtom_PolygonImage.Object;

    /// <summary>The short name of the alliance on whose land a place lies; null on free land, or if its building is not known.</summary>
    public static string? LandlordOf(long allianceId) =>
        allianceId >= 1 && Proxy<TerritoryProxy>().GetTerritoryInfo(allianceId) is { } land
        && TroopHelp.GetLandObjData(land.objectId) is IEntityOwnerData { GuildId: not 0 } owner
            ? owner.GuildAbbName
            : null;

    public void PlaceBeside(SceneObject? target)
    {
        m_side = null;
        Follow(target);
    }

    /// <summary>For an object that moves: the pop-up goes with it, and changes sides only for want of room.</summary>
    public void Follow(SceneObject? target) => Place(() =>
    {
        if (target.IsMissing())
            return;

        RestArrows();
        UIHelper.SelfAdaptPopViewPos(
            target, m_root_RectTransform, m_root_RectTransform, m_pl_content, Left, Right, Top, Bottom, ref m_side);
    });

    /// <param name="ground">Where its object stands.</param>
    /// <param name="top">What it leaves free at the screen's upper edge.</param>
    public void PlaceBeside(Vector3 ground, float top = 0) => Place(() =>
    {
        RestArrows();
        UIHelper.CalcPopupPos2(
            m_root_RectTransform, m_root_RectTransform, m_pl_content, ground, Left, Right, Top, Bottom, GroundGap, Sideways,
            indent: [0, top, 0, MessageLine]);
    });

    /// <summary>In the middle of their sides, unseen: placing moves only the one that it shows, and only near the screen's edge.</summary>
    private void RestArrows()
    {
        foreach (var arrow in (ReadOnlySpan<SceneObject>)[Left, Right])
            Rest(arrow, arrow.LocalPosition with { Y = 0 });
        foreach (var arrow in (ReadOnlySpan<SceneObject>)[Top, Bottom])
            Rest(arrow, arrow.LocalPosition with { X = 0 });

        static void Rest(SceneObject arrow, Vector3 middle)
        {
            arrow.LocalPosition = middle;
            arrow.SetActive(false);
        }
    }

    /// <summary>Stands beside the object, tells its coordinates, and lets it be shared and bookmarked.</summary>
    public void Introduce(LandObjDataBase data, Action close)
    {
        if (data.gameobject.Exists())
            PlaceBeside(data.gameobject);
        else
            PlaceBeside(data.Pos.Value);
        m_lbl_position_LanguageText.text = PosHelper.FormatClientPosToUnit(data.objectPos);
        m_UI_Common_PopFun.InitSubView(data);
        AfterBarAction(close);
    }

    /// <param name="text">The description.</param>
    /// <param name="picture">Shows the object on the front page, and under the description too.</param>
    public void Describe(int text, PolygonImage picture)
    {
        m_lbl_desc_LanguageText.Set(text);
        m_picture = picture;
    }

    public void SetHeight(float height) => m_pl_content.Size = m_pl_content.Size with { Y = height };

    /// <summary>Sharing and bookmarking open windows of their own.</summary>
    public void AfterBarAction(Action close)
    {
        m_UI_Common_PopFun.AddShareEvent(close);
        m_UI_Common_PopFun.AddSignEvent(close);
        m_UI_Common_PopFun.AddCollectEvent(close);
    }

    protected override void BindEvent()
    {
        m_btn_descinfo_GameButton.OnClick(() => ShowDescription(true));
        m_btn_descBack_GameButton.OnClick(() => ShowDescription(false));
    }

    private void Place(Action place)
    {
        PlaceKeeper.Keep(m_root_RectTransform, place);
        place();
    }

    private void ShowDescription(bool isShown)
    {
        (m_lbl_descName_LanguageText.text, m_img_desc_PolygonImage.Sprite) = (m_lbl_name_LanguageText.text, m_picture?.Sprite);
        m_pl_description_Animator.SetVisible(isShown);
        m_pl_normalInfo_Animator.SetVisible(!isShown);
        m_lbl_position_LanguageText.SetVisible(!isShown);
        (isShown ? m_pl_description_Animator : m_pl_normalInfo_Animator).Play("Show");
    }
}
