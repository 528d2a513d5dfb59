// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>Lists what a bundle of rewards holds: resources, then soldiers, then items.</summary>
public sealed class EmailEnclosureMediator(SceneObject go) : WindowMediator<EmailEnclosureView>(go)
{
    protected override void BindUIData()
    {
        var goods = Proxy<RewardGroupProxy>().GetRewardDataByRewardInfo(OpenData<RewardInfo>())
            .OrderBy(each => (EnumRewardType)each.RewardType == EnumRewardType.Item).ToList();
        view.m_UI_Model_MailGift.Repeat(goods.Count, (cell, i) => cell.Refresh(goods[i]));
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_btn_sure.OnClick(Close);
    }
}
