namespace Client;

/// <summary>A beat in a scripted scene, such as the change of an age. Nobody speaks: it waits a moment and tells its end.</summary>
public sealed class ChapterDialogMediator(SceneObject go) : WindowMediator<ChapterDialogView>(go)
{
    private const float BeatSeconds = 0.2f;

    private int m_currentGroup;

    public override void WinClose() => Notify(CmdConstant.OnChapterDiaglogEnd, m_currentGroup);

    protected override void Listen() => On(CmdConstant.ShowChapterDiaglog, group => m_currentGroup = group);

    protected override void BindUIData()
    {
        m_currentGroup = OpenData(0);
        After(BeatSeconds, Close);
    }
}
