/*
 * Lets the player choose how many soldiers of one kind to dismiss, and asks again before sending
 * the request. The slider and the input field feed ChangeNum, which keeps the count and shows the
 * power lost; OnSure reads that count for the question and the request.
 */
using Protomsg;

namespace Client;

/// <param name="Id">The kind of soldiers.</param>
/// <param name="ArmyNum">The most that may be dismissed.</param>
public sealed record TrainDissolveParam(int Id, int ArmyNum);

/// <summary>The pop-up in which soldiers of one kind are dismissed.</summary>
public sealed class TrainDissolveMediator(SceneObject go) : WindowMediator<TrainDissolveView>(go)
{
    private const int PowerLostText = 192022, QuestionText = 192032, TitleText = 300099, ConfirmText = 192009, KeepText = 192010;

    private readonly InputSliderControl m_control = new();
    private int m_currNum;

    protected override void BindUIEvent()
    {
        // Bound before the data is checked, so the window can be closed even when it was opened
        // without its parameter.
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        if (view.data is not TrainDissolveParam soldiers)
        {
            Log.Error("参数不能为空");
            return;
        }

        var kind = Data.Get<TroopDefine>(soldiers.Id);
        view.m_img_army_icon.SetHead(SoldierProxy.GetArmyHeadIcon(kind));
        view.m_img_army_icon.SetNum(ClientUtils.FormatComma(soldiers.ArmyNum));
        view.m_lbl_name_LanguageText.Set(kind.name);
        view.m_btn_anim.OnClick(() => OnSure(kind));
        OneOf([view.m_btn_anim.gameObject], kind.id);
        m_control.Init(view.m_ipt_count_GameInput, view.m_sd_count_GameSlider, (count, _) => ChangeNum(kind, count));
        m_control.UpdateMinMax(0, soldiers.ArmyNum);
        // Reporting the change runs ChangeNum at once, which fills the label with a loss of 0.
        m_control.SetInputVal(0, isChange: true);
    }

    private void ChangeNum(TroopDefine kind, int count)
    {
        m_currNum = count;
        // The cast makes the product 64 bits wide: 3,000,000 soldiers of power 1,000 give
        // 3,000,000,000, more than an int holds.
        view.m_lbl_combatDown_LanguageText.Set(PowerLostText, ClientUtils.FormatComma((long)count * kind.power));
    }

    private void OnSure(TroopDefine kind)
    {
        // Confirming a count of 0 just closes the window, with no question and no request.
        if (m_currNum == 0)
        {
            Close();
            return;
        }

        // Only the left button has a handler, so keeping the soldiers sends nothing.
        Alert.CreateAlert(Text(QuestionText, ClientUtils.FormatComma(m_currNum), Text(kind.name)), Text(TitleText))
            .SetLeftButton(Dismiss, Text(ConfirmText)).SetRightButton(null, Text(KeepText)).SetDestructive().Show();

        void Dismiss() => RequestAndClose<MsgGS2CLDisbandReply>(() => Proxy<TrainProxy>().DisbandArmy(kind.id, m_currNum));
    }
}
