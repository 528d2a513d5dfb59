namespace Client;

/// <summary>The effects that all windows of a hero's growth play alike.</summary>
internal static class GrowthEffects
{
    private const string PowerEffect = "UE_CaptainPower";
    private const int PowerGainText = 145051;

    public static void Restart(SceneObject effect)
    {
        effect.SetActive(false);
        effect.SetActive(true);
    }

    /// <summary>Plays the holder's child of that name again, or makes it.</summary>
    public static void Play(string effectName, SceneObject holder)
    {
        if (holder.Find(effectName) is { } effect)
            Restart(effect);
        else
            ClientUtils.UIAddEffect(effectName, holder);
    }

    /// <summary>"Power +N" over a window, in place of the last one.</summary>
    public static void ShowPowerGain(SceneObject window, long gain) => ClientUtils.UIAddEffect(PowerEffect, window, effect =>
    {
        if (window.Find(PowerEffect) is { } oldest && oldest != effect)
            CoreUtils.assetService.Destroy(oldest);
        effect.Find("pl_offset/lbl_text")?.Get<LanguageText>()?.Set(PowerGainText, ClientUtils.FormatComma(gain));
        var length = ClientUtils.GetFirstAnimationLength(effect.GetInChildren<Animator>());
        Timer.Start(length, () => CoreUtils.assetService.Destroy(effect), realTime: true, owner: effect);
    });
}
