/*
 * Draws the five heads of a barracks and the large picture, name and description of the chosen
 * rank, all read anew from BarracksRoster at each Refresh. Setting Index draws nothing, so Refresh
 * has to follow it. A click goes to the callback given to Bind, and nothing here changes the
 * choice by itself.
 */
namespace Client;

/// <summary>The ranks of a barracks to choose from, with the picture and the words of the chosen one.</summary>
internal sealed class RankHeads(TrainArmyView view, BarracksRoster barracks)
{
    private readonly UI_Model_ArmyTrainHead_SubView[] m_heads =
    [
        view.m_UI_Model_ArmyTrainHead_1, view.m_UI_Model_ArmyTrainHead_2, view.m_UI_Model_ArmyTrainHead_3, view.m_UI_Model_ArmyTrainHead_4,
        view.m_UI_Model_ArmyTrainHead_5,
    ];

    /// <summary>The chosen soldier, and his mates behind him.</summary>
    private readonly PolygonImage[] m_company =
        [view.m_img_Army_PolygonImage, view.m_img_mate1_PolygonImage, view.m_img_mate2_PolygonImage, view.m_img_mate3_PolygonImage];

    /// <summary>
    /// Must be a valid index into barracks.Kinds, counted from 0, or Selected throws.
    /// </summary>
    public int Index { get; set; }

    public TroopDefine Selected => barracks.Kinds[Index];

    public void Bind(Action<int> clicked)
    {
        for (var i = 0; i < m_heads.Length; i++)
        {
            m_heads[i].SetIndex(i);
            m_heads[i].AddClickListener(clicked);
        }
    }

    public void Refresh()
    {
        view.m_btn_up_GameButton.SetVisible(barracks.IsShowUpStatus(Index));
        foreach (var soldier in m_company)
            ClientUtils.LoadSprite(soldier, SoldierProxy.GetArmyPicture(Selected));
        view.m_lbl_desc_name_LanguageText.Set(Selected.name);
        view.m_lbl_desc_content_LanguageText.Set(Selected.desc);
        // Head i stands for Kinds[i], so there may not be more heads than kinds. A locked rank is
        // grey, yet it keeps its click listener.
        for (var i = 0; i < m_heads.Length; i++)
        {
            m_heads[i].SetHead(SoldierProxy.GetArmyHeadIcon(barracks.Kinds[i]));
            m_heads[i].SetNum(ClientUtils.FormatComma(barracks.AtHome(i)));
            m_heads[i].SetUp(barracks.IsShowUpStatus(i));
            m_heads[i].SetGray(!Proxy<SoldierProxy>().IsUnlock(barracks.Kinds[i]));
            m_heads[i].SetSelectStatus(i == Index);
        }
    }
}
