/*
 * Draws the smithy's state as its caller picks it: the queue with its finished items, or a hint
 * whose button opens the forge or a page of the materials window. While a batch is running, a
 * countdown drives the bar and the time label, and a looped timer swaps that label with the
 * description. ClearProduceTimer ends both.
 */
using Engine.UI;
using SprotoType;

namespace Client;

/// <summary>What waits at the smithy: finished materials, the one in the making, and a hint at what could be done.</summary>
public partial class UI_Pop_IconOnEquip_SubView
{
    private const int ProducingText = 200030, ProduceText = 182089, CombineText = 182090;
    private const float WidthPerItem = 10, BaseWidth = 68;

    private Timer? m_produceInfoAnimationTimer;
    /// <summary>
    /// True if the next exchange brings in the time, false if it brings in the description.
    /// </summary>
    private bool m_isShowTime = true;

    public void SetCollectMaterialInfo(QueueInfo materialQueue, Action? clickCallback)
    {
        m_pl_offset.SetVisible(false);
        m_pl_offset1.SetVisible(false);
        m_pl_get.SetVisible(true);
        m_btn_get_GameButton.OnClick(clickCallback);
        RefreshCompletedItems(materialQueue.completeItems ?? []);
        // Comes before the early return below, so that an old countdown and swap do not run on
        // once nothing is being made. It also keeps a repeated call from leaving two looped timers
        // at work.
        ClearProduceTimer();

        var time = ProductionTime.Of(materialQueue);
        // A batch counts only while its time is running; with a finish already past, the progress
        // panel is hidden even if batches are listed.
        var batch = time.IsRunning ? materialQueue.produceItems?.FirstOrDefault() : null;
        m_pl_item.SetVisible(batch != null);
        if (batch == null)
            return;

        var item = Data.Get<ItemDefine>((int)batch.itemId);
        m_img_get.Refresh(item);
        m_lbl_desc_LanguageText.Set(ProducingText, ItemTips.NameOf(item), batch.itemNum);
        time.Run(m_pb_rogressBar_GameSlider, m_lbl_time_LanguageText);
        // Called once by hand, because the timer first fires only after a whole clip length.
        ExchangeShowProduceTimeAndDescription();
        m_produceInfoAnimationTimer =
            Timer.Start(m_lbl_desc_Animator.GetClipLength("UA_PbDescChange_Time"), ExchangeShowProduceTimeAndDescription, looped: true, owner: gameObject);
    }

    public void SetCanForgeInfo()
    {
        m_pl_offset.SetVisible(true);
        m_pl_offset1.SetVisible(false);
        m_btn_click_GameButton.OnClick(() => UI.s_Equip.Show());
    }

    public void SetCanProduceInfo() => ShowHint(ProduceText, MaterialPageType.Production);

    public void SetCanMixDrawingMaterial() => ShowHint(CombineText, MaterialPageType.Mix);

    public void ClearProduceTimer()
    {
        m_lbl_time_LanguageText.StopCountdown();
        m_produceInfoAnimationTimer?.Cancel();
    }

    private void ShowHint(int textId, MaterialPageType page)
    {
        m_pl_offset.SetVisible(false);
        m_pl_offset1.SetVisible(true);
        m_lbl_languageText_LanguageText.Set(textId);
        m_btn_click1_GameButton.OnClick(() => UI.s_Material.Show(page));
    }

    private void RefreshCompletedItems(List<QueueInfo.Items> finished)
    {
        m_pl_completeItems.SetVisible(finished.Count > 0);
        // Grows with the number of finished entries, not their amounts: three entries give 10 * 3
        // + 68 = 98.
        m_pl_Size.Width = (WidthPerItem * finished.Count) + BaseWidth;
        m_UI_Model_Item.Repeat(finished.Count, (cell, i) =>
        {
            var item = Data.Find<ItemDefine>((int)finished[i].itemId);
            // A missing row or icon is only logged, and the cell is refreshed all the same.
            if (string.IsNullOrEmpty(item?.icon))
                Log.Error($"道具配置为空或ItemIcon字段为空！ itemID:{finished[i].itemId}");
            cell.Refresh(item);
        });
    }

    /// <summary>The bar shows the time and the material in turn. Each label only fades, so that the countdown runs on.</summary>
    private void ExchangeShowProduceTimeAndDescription()
    {
        m_lbl_time_Animator.Play(m_isShowTime ? "Show" : "Hide", normalizedTime: 0);
        m_lbl_desc_Animator.Play(m_isShowTime ? "Hide" : "Show", normalizedTime: 0);
        m_isShowTime = !m_isShowTime;
    }
}
