/*
 * Fills one row of a chapter with the task's text, its rewards and a control that depends on its
 * state. The caller passes in what a claim does.
 */
namespace Client;

/// <summary>A task of a chapter.</summary>
public partial class UI_Item_ChapterQuest_SubView
{
    private const int ClaimText = 700005, GoText = 124006;

    public void Show(TaskInfo task, Action claim)
    {
        gameObject.Name = $"{task.taskID}";
        m_lbl_itemName_LanguageText.text = task.DescWithProgress;
        m_UI_Model_ResourcesConsume.Repeat(task.rewardGroupDataList.Count, (cell, index) =>
            cell.SetResourcesConsumeReward(task.rewardGroupDataList[index]));
        // The three states exclude one another, so at most one control shows. Setting all three
        // also clears what an earlier task left in the row.
        m_UI_Model_Blue.SetVisible(task.taskState == TaskState.unfinished);
        m_UI_Model_Green.SetVisible(task.taskState == TaskState.finished);
        m_lbl_finish_LanguageText.SetVisible(task.taskState == TaskState.received);
        m_UI_Model_Blue.SetText(Text(GoText));
        m_UI_Model_Green.SetText(Text(ClaimText));
        m_UI_Model_Blue.m_btn_languageButton_GameButton.OnClick(() => Notify(CmdConstant.GoScript, task));
        m_UI_Model_Green.m_btn_languageButton_GameButton.OnClick(claim);
    }
}
