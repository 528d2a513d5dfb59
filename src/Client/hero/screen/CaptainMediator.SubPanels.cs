/*
 * Opens the story, star, skill, talent and equipment windows over the hero screen and rearranges
 * the screen around them. A button calls Open, which shows the window and then announces it as
 * visible; the listeners set up in ListenToSubPanels react to that note, and to the one with
 * false, through MakeRoom or Enter. m_crrSubPanel records which windows are counted as open, so
 * each note takes effect once. ListenToSubPanels and BindSubPanels must both have run before a
 * button has its full effect.
 */
namespace Client;

// The windows that open over the hero screen, for which its panels and its figure make room.
public sealed partial class CaptainMediator
{
    private const float HeroStoryCameraPos = 2, HeroStarCameraPos = 2.3f, HeroSkillCameraPos = 2.1f, HeroTalentCameraPos = 5.1f;
    private const int SkillGuide = 1, TalentGuide = 2;
    private const string talentHeroBg = "ui_hero[img_talent_bg]";

    /// <summary>
    /// Open looks through this list to keep to one window at a time, so a window left out of it
    /// could be opened on top of another.
    /// </summary>
    private static readonly UIInfo[] s_subWindows =
        [UI.s_captainStory, UI.s_captainStarUp, UI.s_captainSkillUp, UI.s_captainTalent, UI.s_captainEquip];

    private readonly HashSet<CaptainSubPanel> m_crrSubPanel = [];

    private void ListenToSubPanels()
    {
        On<bool>(CmdConstant.HeroStoryVisible, isOpen => MakeRoom(CaptainSubPanel.Story, isOpen, HeroStoryCameraPos));
        On<bool>(CmdConstant.HeroStarUpVisible, isOpen => MakeRoom(CaptainSubPanel.StarUp, isOpen, HeroStarCameraPos));
        On<bool>(CmdConstant.HeroSkillUpVisible, isOpen =>
        {
            MakeRoom(CaptainSubPanel.SkillUp, isOpen, HeroSkillCameraPos);
            if (isOpen)
                Notify(CmdConstant.FuncGuideTrigger, SkillGuide);
        });
        On<bool>(CmdConstant.HeroTalentVisible, isOpen =>
        {
            if (isOpen)
                Notify(CmdConstant.FuncGuideTrigger, TalentGuide);
            MakeRoom(CaptainSubPanel.Talent, isOpen, HeroTalentCameraPos);
            m_stage.ChangeHeroBg(isOpen ? talentHeroBg : null);
        });
        // Only the details and the back button give way here; camera, list and figure stay as they
        // are.
        On<bool>(CmdConstant.HeroEquipVisible, isOpen => Enter(CaptainSubPanel.Equip, isOpen));
    }

    private void BindSubPanels()
    {
        view.m_btn_info_GameButton.OnClick(() => Open(UI.s_captainStory, m_hero, CmdConstant.HeroStoryVisible));
        Details.AddTalentButtonClickedEvent(() => Open(UI.s_captainTalent, m_hero, CmdConstant.HeroTalentVisible));
        // The parameter is built before Open checks for a hero, so m_hero may still be null here;
        // Open then drops it unused.
        Details.AddSkillUpButtonClickedEvent(() =>
            Open(UI.s_captainSkillUp, new HeroSkillUpParam(m_hero!, m_stage.SkillBackdrop), CmdConstant.HeroSkillUpVisible));
        Details.AddStarUpButtonClickedEvent(() =>
        {
            if (m_hero != null && UI_Win_CaptainStarUpMediator.RequireLevelForStar(m_hero))
                Open(UI.s_captainStarUp, m_hero, CmdConstant.HeroStarUpVisible);
        });
        Details.m_btn_changeEquip_GameButton.OnClick(() => Open(UI.s_captainEquip, m_hero, CmdConstant.HeroEquipVisible));
    }

    /// <summary>
    /// Does nothing without a hero, after closing has begun, while the camera moves or while a
    /// window of the list is open. The note goes out from the window's callback, not at the click.
    /// </summary>
    private void Open(UIInfo window, object? data, string announcement)
    {
        if (m_hero != null && !m_isClosed && !m_camera.IsMoving && !Array.Exists(s_subWindows, other => other.IsOpen))
            window.Show(data, () => Notify(announcement, true));
    }

    private void MakeRoom(CaptainSubPanel panel, bool isOpen, float cameraPos)
    {
        if (!Enter(panel, isOpen))
            return;

        if (isOpen)
            m_camera.MoveAside(cameraPos);
        else
            m_camera.Return();
        ShowList(!isOpen);
        view.m_UI_Item_CharVoice.SetVisible(!isOpen);
        view.m_char_anim_Animator.Play(isOpen ? "Data2Stroy" : "Stroy2Data");
    }

    /// <returns>Whether that has changed anything.</returns>
    private bool Enter(CaptainSubPanel panel, bool isOpen)
    {
        // Add and Remove return false if the set does not change, so a second "open" for the same
        // panel, or a "close" without an "open", plays no animation twice.
        if (m_isClosed || !(isOpen ? m_crrSubPanel.Add(panel) : m_crrSubPanel.Remove(panel)))
            return false;

        // Each of these windows has its own way back.
        view.m_UI_Model_Interface.SetVisible(!isOpen);
        if (isOpen)
            Details.Close(CaptainPanelAnimationType.CloseToSubPanel);
        else
            Details.Open(CaptainPanelAnimationType.OpenFromSubPanel);
        return true;
    }
}
