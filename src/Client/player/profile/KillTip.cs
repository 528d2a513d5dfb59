/*
 * Show opens the tip from m_known if that reply belongs to the player asked for. Otherwise it
 * sends a request through m_lock, stores the reply and calls itself again.
 */
using Protomsg;

namespace Client;

/// <summary>A player's kills by the rank of the troops. The server is asked at the first tap, and its answer is kept.</summary>
internal sealed class KillTip
{
    private const int TotalText = 610002;

    private readonly RequestLock m_lock = new();
    /// <summary>
    /// Holds one player's reply; that of another player replaces it.
    /// </summary>
    private MsgGS2CLKillReply? m_known;

    public void Show(long playerId, Component button)
    {
        if (m_known?.PlayerId == (ulong)playerId)
        {
            ProfileTip.Show<UI_KillTipView>(UI_KillTipView.VIEW_NAME, button, Fill);
            return;
        }

        m_lock.Send<MsgGS2CLKillReply>(() => Proxy<PlayerProxy>().QueryKillCountInfo(playerId), reply =>
        {
            // Nothing is stored after an error, so the next tap asks again.
            if (reply.PlayerId != (ulong)playerId || reply.ErrorCode != 0)
                return;

            m_known = reply;
            Show(playerId, button);
        });
    }

    private void Fill(UI_KillTipView tip)
    {
        // Never null here, because Show opens the tip only after matching m_known.
        var kills = m_known!.KillArmyCount?.KillCount ?? [];
        LanguageText[] lines =
        [
            tip.m_lbl_level1_LanguageText, tip.m_lbl_level2_LanguageText, tip.m_lbl_level3_LanguageText, tip.m_lbl_level4_LanguageText,
            tip.m_lbl_level5_LanguageText,
        ];
        tip.m_lbl_tipkill_LanguageText.Set(TotalText, ClientUtils.FormatComma(kills.Sum(entry => (long)entry.Count)));
        // Ranks start at 1 and the index at 0; a rank missing from the reply shows 0.
        foreach (var (index, line) in lines.Index())
            line.text = ClientUtils.FormatComma(kills.FirstOrDefault(entry => entry.Rank == index + 1)?.Count ?? 0);
    }
}
