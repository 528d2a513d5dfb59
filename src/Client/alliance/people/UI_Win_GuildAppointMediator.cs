/*
 * Lets the player pick an office for the member in the open data and sends the appointment.
 * m_current is the office held at opening and m_selected the one ticked now; InitData must set
 * both before BindUIData draws. Each choice changes m_selected and draws the whole list again,
 * which moves the tick and enables the button only while the two differ. The server's reply closes
 * the window.
 */
using Protomsg;

namespace Client;

/// <summary>The alliance's offices, one of which a member can be given. Opened with the member.</summary>
public sealed class UI_Win_GuildAppointMediator(SceneObject go) : WindowMediator<UI_Win_GuildAppointView>(go)
{
    private const int TitleText = 730182, AppointText = 730181, NotYetText = 730183;

    private GuildOfficial m_current, m_selected;

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    protected override void Listen() => On<MsgGS2CLAppointOfficialReply>(_ => Close());

    protected override void InitData()
    {
        // A member without an office counts as holding none, so that choosing a real office
        // differs from m_current.
        if (view.data is GuildMemberData member)
            m_current = Alliance.GetGuildOfficerByPlayerId((long)member.PlayerId)?.Official ?? GuildOfficial.KGuildOfficialNone;
        m_selected = m_current;
    }

    protected override void BindUIData()
    {
        view.m_UI_Model_Window_Type1.setWindowTitle(Text(TitleText));
        view.m_UI_ok.SetText(Text(AppointText));
        view.m_UI_ok.SetVisible(Alliance.GetSelfRoot(GuildRoot.office));
        Draw();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_UI_ok.OnClick(OnOK);
    }

    private void Draw()
    {
        view.m_UI_ok.Enable(m_selected != m_current);
        view.m_sv_list_ListView.Fill<UI_Item_GuildAppointView, AllianceOfficiallyDefine>(Alliance.GetGuildOfficiallyDefines(), FillRow);
    }

    private void FillRow(UI_Item_GuildAppointView row, AllianceOfficiallyDefine office)
    {
        row.m_lbl_name_LanguageText.Set(office.l_officiallyID);
        row.m_lbl_desc_LanguageText.Set(office.l_desID);
        // The first entry is the text's id and the rest fill its placeholders: [7, 10, 20] formats
        // text 7 with 10 and 20. An empty or missing list leaves the label blank.
        row.m_lbl_pow1_LanguageText.text = office.l_addDesID is [var effect, .. var numbers]
            ? ClientUtils.SafeFormat(Text(effect), numbers)
            : "";
        ClientUtils.LoadSprite(row.m_img_icon_PolygonImage, office.icon);

        var (toggle, id) = (row.m_ck_choose_GameToggle, (GuildOfficial)office.id);
        toggle.SetVisible(Alliance.GetSelfRoot(GuildRoot.office));
        // Rows are filled again on each Draw. The old listener has to go before IsOn is set, or
        // the change could call it and start another Draw.
        toggle.ValueChanged.RemoveAllListeners();
        toggle.IsOn = id == m_selected;
        // The ticked toggle cannot be switched off, so a change can only mean a new choice and the
        // listener ignores the value.
        toggle.Interactable = id != m_selected;
        toggle.ValueChanged.AddListener(_ =>
        {
            m_selected = id;
            Draw();
        });
    }

    private void OnOK()
    {
        if (view.data is not GuildMemberData member)
            Log.Error("UI_Win_GuildAppointMediator - data == null");
        else if (Alliance.GetGuildOfficerTransferCD(m_selected) is > 0 and var wait)
            Alert.CreateAlert(Text(NotYetText, ClientUtils.FormatTime((int)wait))).SetLeftButton().SetRightButton().Show();
        else
            Request<MsgGS2CLAppointOfficialReply>(() => Alliance.SendAppointOfficial((long)member.PlayerId, m_selected));
    }
}
