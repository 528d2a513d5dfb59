/*
 * Lets the player type a name for one talent page and sends it to the server. BindUIData stops the
 * dragging of the talent panel, and WinClose allows it again. Rename checks the name first, and
 * sends it only if it fits.
 */
using Protomsg;

namespace Client;

/// <summary>The talent page that is to be named.</summary>
public sealed record TalentChangeNameData(HeroProxy.Hero m_hero, int m_index);

/// <summary>Names one of a hero's talent pages.</summary>
public sealed class UI_Win_TalentChangeNameMediator(SceneObject go) : WindowMediator<UI_Win_TalentChangeNameView>(go)
{
    private const int RuleText = 100513, WrongLengthText = 175026;

    public override void WinClose() => Notify(CmdConstant.SetTalentPanelDrag, true);

    protected override void BindUIData()
    {
        Notify(CmdConstant.SetTalentPanelDrag, false);
        view.m_lbl_des_LanguageText.Set(RuleText, Data.Config.heroNameLimit[0], Data.Config.heroNameLimit[1]);
        view.m_ipt_name_GameInput.TakeKeyboard();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_btn_sure.OnClick(Rename);
    }

    private void Rename()
    {
        var ((hero, page), name) = (OpenData<TalentChangeNameData>(), view.m_ipt_name_GameInput.text);
        if (!HeroRules.FitsTalentPage(Data, name))
        {
            // A name that does not fit keeps the window open with its text, so the player can
            // correct it; nothing has been sent.
            Tip.CreateTip(WrongLengthText).Show();
            return;
        }

        Send(new MsgCL2GSRenameTalentRequest { HeroId = (uint)hero.config.hero_id, TalentIndex = (uint)page, Name = name });
        // The window closes without waiting for the server's answer.
        Close();
    }
}
