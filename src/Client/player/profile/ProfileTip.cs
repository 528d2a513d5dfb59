/*
 * Instantiates a template, has the caller fill it, and hangs it with its arrow up under the
 * button.
 */
using Engine.UI;

namespace Client;

/// <summary>Shows a template as a bubble under a button.</summary>
internal static class ProfileTip
{
    public static void Show<TView>(string template, Component button, Action<TView> fill) where TView : GameView =>
        CoreUtils.assetService.Instantiate(template, content =>
        {
            if (button.IsMissing())
            {
                // The button vanished before the template was ready, and no tip holds the content
                // yet, so it is destroyed here.
                CoreUtils.assetService.Destroy(content);
                return;
            }

            var anchor = button.Object.Rect()!;
            fill(content.ViewAs<TView>());
            HelpTip.CreateTip(content, content.Rect()!.Size, anchor)
                .SetStyle(HelpTipData.Style.arrowUp).SetOffset(anchor.Height / 2).Show();
        });
}
