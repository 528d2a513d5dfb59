/*
 * Each flag takes its value from the constant of the same style in ArabLayoutStyle, so the two
 * enums share their bits and convert by a plain cast; a renumbering there carries over here.
 */
using static Client.ArabLayoutCompment.ArabLayoutStyle;

namespace Client;

/// <summary>The styles of <see cref="ArabLayoutCompment"/> under the short names that templates write.</summary>
[Flags]
public enum MirrorStyles
{
    None = 0,
    PosX = ArabLayoutStyle_PosX,
    TextAlignX = ArabLayoutStyle_TextAlignX,
    ImageFlipX = ArabLayoutStyle_ImageFlipX,
    LoadingBarFlipX = ArabLayoutStyle_LoadingBarFlipX,
    NodeFlipX = ArabLayoutStyle_NodeFlipX,
    RotateFlip = ArabLayoutStyle_RotateFlip,
    ListViewFlipX = ArabLayoutStyle_ListViewFlipX,
    GridLayoutGroupFlipX = ArabLayoutStyle_GridLayoutGroupFlipX,
    LayoutGroupFlipX = ArabLayoutStyle_LayoutGroupFlipX,
}
