/*
 * Copies a fixed list of font faces out of restored npm packages into the result's fonts folder;
 * inputs and copying both go by that list.
 */
namespace Content;

/// <summary>Takes the fonts that the game ships out of their packages.</summary>
internal sealed class FontMaker : IMaker
{
    private static readonly (string Package, string[] Faces)[] s_families =
    [
        ("noto-sans", ["NotoSans_500Medium", "NotoSans_700Bold"]),
        ("noto-sans-arabic", ["NotoSansArabic_500Medium", "NotoSansArabic_700Bold"]),
        ("noto-sans-sc", ["NotoSansSC_500Medium"]),
        ("noto-sans-jp", ["NotoSansJP_500Medium"]),
        ("noto-sans-kr", ["NotoSansKR_500Medium"]),
    ];

    public string Name => "fonts";

    /// <summary>
    /// The list above decides the result, so this source counts too; package.json stands for the
    /// fonts of its package.
    /// </summary>
    public IEnumerable<string> Inputs =>
        ["src/Content/Build/FontMaker.cs",
            .. s_families.Select(family => $"node_modules/@expo-google-fonts/{family.Package}/package.json")];

    public void Make(Workspace workspace, string output)
    {
        foreach (var (name, faces) in s_families)
        {
            // Without the package its faces are left out and the build goes on.
            if (workspace.Package($"@expo-google-fonts/{name}") is not { } package)
                continue;
            // The part after the underscore is also the folder: 500Medium/NotoSans_500Medium.ttf.
            foreach (var face in faces)
                FileCopy.To(Path.Combine(output, "fonts", $"{face}.ttf"), Path.Combine(package, face.Split('_')[1], $"{face}.ttf"));
        }
    }
}
