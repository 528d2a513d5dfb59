/*
 * Turns login steps and hot-fix counts into one caption and one bar fill. Percentages enter
 * through SetPro, counts through OnHotfixCount, which stores a phase's total before it calls that
 * phase's setter. The setters drop values that bring nothing new and pass the rest to ShowBar, so
 * the last accepted value stays on screen. A phase's total must arrive before its progress, which
 * is divided by it.
 */
namespace Client;

// The version, the tip, and the four counts that share the bar and its caption.
public sealed partial class LoadingMediator
{
    /// <summary>
    /// The last values shown start at -1, so that a first 0 differs and is drawn.
    /// </summary>
    private int m_crrPro = -1;
    private long m_crrDownloadPro = -1;
    private long m_crrUnCompressPro = -1;
    private long m_crrPathcPro = -1;
    private long m_hotfixTotalSize;
    private long m_unCompressTotalCount;
    private long m_patchTotalCount;

    /// <summary>The last row whose share of all chances, times its index, the draw reaches.</summary>
    internal static LoadTipsDefine? ChooseTip(IReadOnlyList<LoadTipsDefine> tips, float draw)
    {
        float sum = tips.Sum(tip => tip.chance);
        for (var index = tips.Count - 1; index > 0; index--)
        {
            // Chances 50, 30 and 20 give the bounds 0.4 for row 2 and 0.3 for row 1: a draw of
            // 0.35 takes row 1, and 0.1 falls through to row 0.
            if (draw >= tips[index].chance / sum * index)
                return tips[index];
        }

        return tips.Count > 0 ? tips[0] : null;
    }

    private void goBack()
    {
        view.m_lbl_version_LanguageText.SetVisible(true);
        view.m_lbl_version_LanguageText.text = Text(100007, VersionUtil.GetVersionStr());
        if (ChooseTip(CoreUtils.dataService.QueryRecords<LoadTipsDefine>(), Dice.Value) is { l_tipId: not 0 } tip)
            view.m_lbl_Tip_LanguageText.Set(tip.l_tipId);
        // Draws only the first time; later 0 is not above m_crrPro, and the bar stays as it is.
        SetPro(0);
    }

    private void OnHotfixCount(string name, long count)
    {
        switch (name)
        {
            case CmdConstant.HotfixStartDownload:
                m_hotfixTotalSize = count;
                SetDownloadPro(0);
                break;
            case CmdConstant.HotfixDownloadProgress:
                SetDownloadPro(count);
                break;
            case CmdConstant.HotfixUnCompress:
                m_unCompressTotalCount = count;
                SetUnCompressPro(0);
                break;
            case CmdConstant.HotfixUnCompressProgress:
                SetUnCompressPro(count);
                break;
            case CmdConstant.HotfixPatch:
                m_patchTotalCount = count;
                SetPatchProgress(0);
                break;
            case CmdConstant.HotfixPathcProgress:
                SetPatchProgress(count);
                break;
        }
    }

    /// <summary>The percentage never goes back, whatever a late sender says.</summary>
    private void SetPro(int percent)
    {
        percent = Math.Min(percent, 100);
        if (percent <= m_crrPro)
            return;

        m_crrPro = percent;
        ShowBar(Text(100034, percent), percent, 100);
    }

    private void SetDownloadPro(long bytes)
    {
        // Tests for equality, not order: a repeated download starts again at 0, while the
        // installer's looped timer can send the same count twice.
        if (bytes == m_crrDownloadPro)
            return;

        m_crrDownloadPro = bytes;
        var caption = Text(100062, HotfixUtil.FormatFileSize(bytes), HotfixUtil.FormatFileSize(m_hotfixTotalSize));
        ShowBar(caption, bytes, m_hotfixTotalSize);
    }

    private void SetUnCompressPro(long files) => ShowFiles(100063, ref m_crrUnCompressPro, files, m_unCompressTotalCount);

    private void SetPatchProgress(long files) => ShowFiles(100305, ref m_crrPathcPro, files, m_patchTotalCount);

    private void ShowFiles(int textId, ref long shown, long files, long total)
    {
        if (files == shown)
            return;

        shown = files;
        ShowBar(LanguageUtils.getTextFormat(textId, files, total), files, total);
    }

    private void ShowBar(string caption, long done, long total)
    {
        view.m_lbl_doing_LanguageText.text = caption;
        // The cast keeps the fraction, as 3 of 4 gives 0.75, and a total of 0 leaves the bar empty
        // instead of dividing by it.
        view.m_pb_rogressBar_GameSlider.Value = total > 0 ? (double)done / total : 0;
    }
}
