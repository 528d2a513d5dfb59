namespace Client;

/// <summary>Opens a conversation. The body is its group in <see cref="GuideDialogDefine"/>.</summary>
public sealed class NPCDialogCMD : GameCmd
{
    public override void Execute(Notification notification) =>
        (notification.Name == CmdConstant.ShowChapterDiaglog ? UI.s_ChapterDialog : UI.s_NPCDialog).Show(notification.Body);
}
