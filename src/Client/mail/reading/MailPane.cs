using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>The reading pane: a list of one item, whose template the mail's group chooses and whose height its layout does.</summary>
public sealed class MailPane(ListView list)
{
    private IReadOnlyList<EmailInfo> m_mails = [];
    private IMailBody? m_body;

    public void Show(IReadOnlyList<EmailInfo> mails)
    {
        var isAnother = m_mails.Count == 0 || m_mails[0].emailIndex != mails[0].emailIndex;
        m_mails = mails;
        var (template, bind) = BodyOf(MailPage.GroupOf(mails[0]));
        list.Fill(1, new ListView.FuncTab { GetItemPrefabName = _ => template, ItemEnter = item => Fill(item.go!, bind) }, isAnother);
    }

    public void Update() => (m_body as UI_Item_MailType13View)?.CloseReportOnPressOutside();

    public void Translate() => (m_body as UI_Item_MailType13View)?.Translate();

    public void OnAllianceFound(MsgGS2CLGuildSearchReply reply) => (m_body as UI_Item_MailType6_SubView)?.OnAllianceFound(reply);

    private static (string Template, Func<SceneObject, IMailBody> Bind) BodyOf(MailGroup group) => group switch
    {
        MailGroup.Battle => Body<UI_Item_MailFightReport_SubView>(UI_Item_MailFightReport_SubView.VIEW_NAME),
        MailGroup.Gathering => Body<UI_Item_MailTypeCollectView>(UI_Item_MailTypeCollectView.VIEW_NAME),
        MailGroup.Discovery => Body<UI_Item_MailType4View>(UI_Item_MailType4View.VIEW_NAME),
        MailGroup.Appointment => Body<UI_Item_MailType5_SubView>(UI_Item_MailType5_SubView.VIEW_NAME),
        MailGroup.Invitation => Body<UI_Item_MailType6_SubView>(UI_Item_MailType6_SubView.VIEW_NAME),
        MailGroup.Territory => Body<UI_Item_MailType7_SubView>(UI_Item_MailType7_SubView.VIEW_NAME),
        MailGroup.Research => Body<UI_Item_MailType10_SubView>(UI_Item_MailType10_SubView.VIEW_NAME),
        MailGroup.Caravan => Body<UI_Item_MailType11_SubView>(UI_Item_MailType11_SubView.VIEW_NAME),
        MailGroup.Letter or MailGroup.SentLetter => Body<UI_Item_MailType13View>(UI_Item_MailType13View.VIEW_NAME),
        MailGroup.Marker => Body<UI_Item_MailType20_SubView>(UI_Item_MailType20_SubView.VIEW_NAME),

        // Later(mail): UI_Item_MailType16 for Scouting, UI_Item_MailType17 for Scouted,
        // UI_Item_MailTypeScoutFail for ScoutFailed and ScoutRepelled, and UI_Item_MailType8, 12, 15, 18 and 19 for the groups of
        // those numbers, in place of the plain body.
        _ => Body<UI_Item_MailTypeSystemView>(UI_Item_MailTypeSystemView.VIEW_NAME),
    };

    private static (string, Func<SceneObject, IMailBody>) Body<TView>(string template) where TView : class, IMailBody =>
        (template, go => go.ViewAs<TView>());

    private void Fill(SceneObject go, Func<SceneObject, IMailBody> bind)
    {
        m_body = bind(go);
        m_body.Refresh(EmailProxy.GetMailDefine(m_mails[0])!, m_mails);
        LayoutPass.RebuildNow(go.Rect()!);
        list.UpdateItemSize(0, go.Rect()!.Height);
    }
}
