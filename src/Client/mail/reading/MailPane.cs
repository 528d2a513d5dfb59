/*
 * Shows one mail, or several led by a first one, as the single item of a list view. Show picks a
 * template and its binder from the first mail's group, the list's enter callback runs Fill, and
 * Fill binds the view, refreshes it and gives its height to the list. m_mails and m_body carry the
 * state between these calls: Show must set the first before the list is filled, and Fill sets the
 * second. Update and Translate then reach the body, but act only on a letter's view.
 */
using Engine.UI;

namespace Client;

/// <summary>The reading pane: a list of one item, whose template the mail's group chooses and whose height its layout does.</summary>
public sealed class MailPane(ListView list)
{
    private IReadOnlyList<EmailInfo> m_mails = [];
    private IMailBody? m_body;

    public bool HasMenu => m_body is UI_Item_MailType13View { m_pl_pop.Object.ActiveInHierarchy: true };

    private SceneObject? Shown => list.GetItemByIndex(0)?.go;

    /// <summary>
    /// Needs at least one mail, since the first decides the identity, the group and the template.
    /// </summary>
    public void Show(IReadOnlyList<EmailInfo> mails)
    {
        // Must be worked out before m_mails is overwritten. Only the first mail's id counts: a
        // list led by mail 7 after another led by mail 7 is the same mail.
        var isAnother = m_mails.Count == 0 || m_mails[0].emailIndex != mails[0].emailIndex;
        m_mails = mails;
        if (!isAnother && list.HasTemplates)
        {
            // To fill the list would hide the report for a moment, and so take it out of the hand of a player who scrolls in it.
            list.ForceRefresh();
            return;
        }

        var (template, bind) = BodyOf(MailPage.GroupOf(mails[0]));
        // Taken before the list is filled, because Shown looks up item 0 afresh and would no
        // longer give the old object.
        var before = Shown;
        list.Fill(1, new ListView.FuncTab { GetItemPrefabName = _ => template, ItemEnter = item => Fill(item.go!, bind) }, rewind: true);
        if (before == null || Shown is not { } next || next == before)
            return;

        // What the player has read stays until the next is there with its rows.
        before.SetActive(true);
        next.ShowFilled(HideOthers);
    }

    public void Update() => (m_body as UI_Item_MailType13View)?.CloseReportOnPressOutside();

    public void Translate() => (m_body as UI_Item_MailType13View)?.Translate();

    /// <summary>
    /// The template name and the view type have to match, as the binder asks the created object for
    /// exactly that view. Groups without an arm of their own get the system view.
    /// </summary>
    private static (string Template, Func<SceneObject, IMailBody> Bind) BodyOf(MailGroup group) => group switch
    {
        MailGroup.Battle => Body<UI_Item_MailFightReport_SubView>(UI_Item_MailFightReport_SubView.VIEW_NAME),
        MailGroup.Gathering => Body<UI_Item_MailTypeCollectView>(UI_Item_MailTypeCollectView.VIEW_NAME),
        MailGroup.Discovery => Body<UI_Item_MailType4View>(UI_Item_MailType4View.VIEW_NAME),
        MailGroup.Appointment => Body<UI_Item_MailType5_SubView>(UI_Item_MailType5_SubView.VIEW_NAME),
        MailGroup.Invitation => Body<UI_Item_MailType6_SubView>(UI_Item_MailType6_SubView.VIEW_NAME),
        MailGroup.Territory => Body<UI_Item_MailType7_SubView>(UI_Item_MailType7_SubView.VIEW_NAME),
        MailGroup.Donors => Body<UI_Item_MailType8_SubView>(UI_Item_MailType8_SubView.VIEW_NAME),
        MailGroup.Research => Body<UI_Item_MailType10_SubView>(UI_Item_MailType10_SubView.VIEW_NAME),
        MailGroup.Caravan => Body<UI_Item_MailType11_SubView>(UI_Item_MailType11_SubView.VIEW_NAME),
        MailGroup.BoardMessage => Body<UI_Item_MailType12_SubView>(UI_Item_MailType12_SubView.VIEW_NAME),
        MailGroup.Letter or MailGroup.SentLetter => Body<UI_Item_MailType13View>(UI_Item_MailType13View.VIEW_NAME),
        MailGroup.Capture => Body<UI_Item_MailType15_SubView>(UI_Item_MailType15_SubView.VIEW_NAME),
        MailGroup.Scouting => Body<UI_Item_MailType16_SubView>(UI_Item_MailType16_SubView.VIEW_NAME),
        MailGroup.Scouted => Body<UI_Item_MailType17_SubView>(UI_Item_MailType17_SubView.VIEW_NAME),
        MailGroup.Absentees => Body<UI_Item_MailType18_SubView>(UI_Item_MailType18_SubView.VIEW_NAME),
        MailGroup.Hunt => Body<UI_Item_MailType19_SubView>(UI_Item_MailType19_SubView.VIEW_NAME),
        MailGroup.Marker => Body<UI_Item_MailType20_SubView>(UI_Item_MailType20_SubView.VIEW_NAME),
        MailGroup.ScoutFailed or MailGroup.ScoutRepelled => Body<UI_Item_MailTypeScoutFail_SubView>(UI_Item_MailTypeScoutFail_SubView.VIEW_NAME),
        _ => Body<UI_Item_MailTypeSystemView>(UI_Item_MailTypeSystemView.VIEW_NAME),
    };

    private static (string, Func<SceneObject, IMailBody>) Body<TView>(string template) where TView : class, IMailBody =>
        (template, go => go.ViewAs<TView>());

    private void HideOthers()
    {
        // Shown is asked at the time of the call, not when Show ran, so a late callback still
        // leaves the current body visible.
        foreach (var body in list.listContainer!.Object.Children)
            body.SetActive(body == Shown);
    }

    private void Fill(SceneObject go, Func<SceneObject, IMailBody> bind)
    {
        m_body = bind(go);
        m_body.Refresh(MailTexts.KindOf(m_mails[0])!, m_mails);
        // The height read next depends on the texts just set, so the layout is rebuilt between the
        // refresh and the measuring.
        LayoutPass.RebuildNow(go.Rect()!);
        list.UpdateItemSize(0, go.Rect()!.Height);
    }
}
