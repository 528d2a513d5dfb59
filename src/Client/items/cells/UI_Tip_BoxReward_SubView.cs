using Engine.UI;

namespace Client;

/// <summary>Lists what a chest holds, beside the chest and inside the screen. A tap anywhere else hides it.</summary>
public partial class UI_Tip_BoxReward_SubView
{
    private const int MostRows = 7;
    private const float Margins = 40;

    public bool IsShow { get; private set; }

    private RectTransform Box => m_img_bg_PolygonImage.Object.Rect()!;

    public void Init(SceneObject parent)
    {
        gameObject.SetParent(parent);
        gameObject.LocalScale = Vector3.One;
    }

    /// <summary>Shows the group on whichever side of the position has more room.</summary>
    public void SetInfo(int groupId, Vector3 position, float radius, string title, bool showAmounts = true) =>
        Show(groupId, position, radius, HelpTipData.Style.autoFilter, title, showAmounts);

    /// <summary>Shows the group on the side that the style names.</summary>
    public void SetInfo2(int groupId, Vector3 position, float radius, HelpTipData.Style style, string? title = null) =>
        Show(groupId, position, radius, style, title, showAmounts: true);

    /// <summary>Other contents at the same place.</summary>
    public void RefreshInfo(int groupId) => Box.Height = Fill(groupId, showAmounts: true);

    public void ShowTip()
    {
        IsShow = true;
        gameObject.SetActive(true);
        var canvas = CoreUtils.uiManager.GetCanvas().Object;
        m_root_RectTransform.Size = canvas.Rect()!.Size;
        gameObject.Position = canvas.Position;
        Notify(CmdConstant.AudioHelpTip, new AudioData { IsOpenTip = true });
    }

    public void OnClickClose()
    {
        if (!IsShow)
            return;

        IsShow = false;
        gameObject.SetActive(false);
        Notify(CmdConstant.AudioHelpTip, new AudioData { IsOpenTip = false, AudioEvent = AudioEvent.WindowTipClose });
    }

    /// <param name="target">The world position at which the arrow points.</param>
    /// <param name="radius">How far the box keeps from it.</param>
    /// <param name="height">Of the box.</param>
    /// <param name="style">"arrowUp" is above the target, "arrowDown" below it, any other beside it.</param>
    public void FixPos(Vector3 target, float radius, float height, HelpTipData.Style style)
    {
        Box.Height = height;
        m_pl_pos_Animation.Object.Position = target;
        var at = m_pl_pos_Animation.Object.Rect()!.AnchoredPosition;
        var arrow = style switch
        {
            HelpTipData.Style.arrowUp => m_img_arrowSideButtom_PolygonImage,
            HelpTipData.Style.arrowDown => m_img_arrowSideTop_PolygonImage,
            _ => at.X <= 0 ? m_img_arrowSideL_PolygonImage : m_img_arrowSideR_PolygonImage,
        };
        PolygonImage[] arrows =
        [
            m_img_arrowSideButtom_PolygonImage, m_img_arrowSideTop_PolygonImage, m_img_arrowSideL_PolygonImage,
            m_img_arrowSideR_PolygonImage,
        ];
        foreach (var each in arrows)
            each.SetVisible(each == arrow);

        if (style is HelpTipData.Style.arrowUp or HelpTipData.Style.arrowDown)
        {
            Box.AnchoredPosition = new Vector2(0, ((height / 2) + radius) * (style == HelpTipData.Style.arrowUp ? 1 : -1));
            return;
        }

        var pointer = arrow.Object.Rect()!;
        var room = Math.Max((m_root_RectTransform.Height - height) / 2, 0);
        var shift = Math.Clamp(at.Y, -room, room) - at.Y;
        Box.AnchoredPosition = new Vector2((((radius + Box.Width) / 2) + pointer.Width) * (at.X <= 0 ? 1 : -1), shift);
        pointer.AnchoredPosition = pointer.AnchoredPosition with { Y = -shift };
    }

    protected override void BindEvent() => m_btn_closeButton_GameButton.OnClick(OnClickClose);

    private void Show(int groupId, Vector3 position, float radius, HelpTipData.Style style, string? title, bool showAmounts)
    {
        ShowTip();
        m_lbl_dec_LanguageText.text = title;
        m_lbl_dec_LanguageText.SetVisible(!string.IsNullOrEmpty(title));
        FixPos(position, radius, Fill(groupId, showAmounts), style);
    }

    /// <summary>Returns the height that the box needs. What does not fit scrolls.</summary>
    private float Fill(int groupId, bool showAmounts)
    {
        var rewards = Proxy<RewardGroupProxy>().GetRewardDataByGroup(groupId) ?? [];
        var scrolls = rewards.Count > MostRows;
        m_UI_Item_BoxTipsItem.Repeat(scrolls ? 0 : rewards.Count, FillRow);
        m_sv_list_view_ListView.SetVisible(scrolls);
        if (scrolls)
            m_sv_list_view_ListView.Fill<UI_Item_BoxTipsItem_SubView>(rewards.Count, FillRow, rewind: true);

        ClientUtils.UIReLayout(m_pl_info_VerticalLayoutGroup);
        var title = m_lbl_dec_LanguageText.Object.Active ? m_lbl_dec_LanguageText.PreferredHeight : 0;
        return title + (Math.Min(rewards.Count, MostRows) * m_pl_boxTips_GridLayoutGroup.CellSize.Y) + Margins;

        void FillRow(UI_Item_BoxTipsItem_SubView row, int i) => row.Show(rewards[i], showAmounts);
    }
}
