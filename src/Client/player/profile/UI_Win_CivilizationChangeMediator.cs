using Protomsg;

namespace Client;

/// <summary>The last question before the civilisation is changed, after which the game loads anew. Opened with the chosen row.</summary>
public sealed class UI_Win_CivilizationChangeMediator(SceneObject go) : WindowMediator<UI_Win_CivilizationChangeView>(go)
{
    private ChooseInfluenceDefine Choice => OpenData<ChooseInfluenceDefine>();

    protected override void BindUIData()
    {
        ClientUtils.LoadSprite(view.m_img_flag_PolygonImage, Choice.icon);
        view.m_lbl_civil_LanguageText.Set(Choice.l_civilizationID);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_btn_sure.OnOrder(OnBtnComfirm);
    }

    private static bool AreSoldiersBusy() =>
        Proxy<TroopProxy>().IsHaveMap() || Proxy<TroopProxy>().IsHaveFight() || Proxy<TrainProxy>().IsTraining()
        || Proxy<HospitalProxy>().GetHospitalStatus() == EnumHospitalStatus.Treatment;

    private void OnBtnComfirm()
    {
        if (AreSoldiersBusy())
        {
            Close();
            Notify(CmdConstant.ChangeCivilizationCmd, true);
            return;
        }

        // The game must reload even if the player leaves before the reply.
        Request<MsgGS2CLChangeCampReply>(() => Proxy<PlayerProxy>().ChangeCountry(Choice), OnReply, missed: OnReply);
    }

    private static void OnReply(MsgGS2CLChangeCampReply reply)
    {
        if (reply.ErrorCode == 0)
            Notify(CmdConstant.ReloadGame);
    }
}
