namespace Client;

public partial class UI_Pop_MailGetNew_SubView
{
    private const float OverMail = 106, OverAlarm = 218;

    /// <summary>The alarm of an approaching enemy stands beside the mail, where the bubble else lies.</summary>
    public void LeaveRoomFor(SceneObject alarm) => m_root_RectTransform.AnchoredPosition =
        m_root_RectTransform.AnchoredPosition with { Y = alarm.Active ? OverAlarm : OverMail };
}
