/*
 * Turns each distinct row of the city model table into world templates and one window picture, and
 * saves them in two files. Make loads the book of styles and the tables first, then works on the
 * rows in parallel through its local functions, which only look things up. Walls and towers come
 * from the WallRing of their age, roads from a set of shapes, and the rest from BuildingModel.
 * Nothing is saved until all rows have succeeded.
 */
using System.Globalization;
using System.Xml.Linq;
using Tables;

namespace Content;

/// <summary>
/// Writes the templates that the table of city models names: every building in the city, and its picture for windows. They are made of
/// the styles in <c>assets/world/city</c>.
/// </summary>
internal sealed class CityModelMaker : IMaker
{
    private const int Wall = (int)EnumCityBuildingType.CityWall, Tower = (int)EnumCityBuildingType.GuardTower, Road = (int)EnumCityBuildingType.NewRoad;

    public string Name => "city-models";

    public IEnumerable<string> Inputs =>
    [
        .. HouseBook.Inputs, HouseBook.Buildings, "src/Content/Art/Houses/Sprites", "src/Content/City/Models",
        "src/Content/Tables/CityModelRows.cs", $"{TableSource.Folder}/CityModelData.csv", $"{TableSource.Folder}/CityAgeSize.csv",
        $"{TableSource.Folder}/CityBuilding.csv", $"{TableSource.Folder}/ChooseInfluence.csv",
    ];

    /// <summary>It reads the recipes of all buildings, which others then draw.</summary>
    public bool IsQuick => true;

    public void Make(Workspace workspace, string output)
    {
        var (book, tables) = (new HouseBook(workspace), TableSource.ReadAll(workspace));
        var sizes = Rows<CityBuildingDefine>().ToDictionary(row => Whole(row("id")), row => Whole(row("size")));
        // A ring wants half the wall's side, and whole division drops an odd cell: 41 gives 20.
        // Two rows with the same age would throw here.
        var rings = Rows<CityAgeSizeDefine>()
            .ToDictionary(row => Whole(row("age")), row => new WallRing(Whole(row("age")), Whole(row("wallSize")) / 2));
        // Rows are zipped with their source so that each is worked on under its own Place. Of rows
        // with the same modelId the first wins. AsOrdered keeps the files in table order however
        // the threads run, and the inner ToList makes the lazy templates inside Try instead of
        // later, during saving.
        var models = Rows<CityModelDataDefine>().Zip(tables[TableNames.Of(typeof(CityModelDataDefine))].Rows, (row, source) => (Row: row, source.Place))
            .DistinctBy(model => model.Row("modelId")).AsParallel().AsOrdered()
            .Select(model => model.Place.Try(() =>
                (Models: ModelsOf(model.Row).ToList(), Picture: BuildingPicture.Of(model.Row("imgRes"), LookOf(model.Row))))).ToList();
        // Scaffolds depend on the age alone, so they are added once per ring and not once per row.
        Save("world/city/buildings.templates.xml",
            models.SelectMany(made => made.Models).Concat(rings.Values.SelectMany(ring => ring.Scaffolds())));
        Save("ui/city/building-pictures.templates.xml", models.Select(made => made.Picture));

        IEnumerable<XElement> ModelsOf(Func<string, string> row)
        {
            var (name, type, style) = (row("modelId"), Whole(row("type")), StyleOf(row));
            // A road row gives its own modelId first, with the sprite of a road that joins
            // nothing, then one template per shape, named after its sprite. A row with a modelId2
            // gives a second template, from the recipe's "open" variant.
            return type switch
            {
                Wall => [rings[style.Age].Wall(name, style)],
                Tower => [rings[style.Age].Towers(name, LookOf(row))],
                Road => Roads.Shapes.Select(links => Roads.SpriteName(links, style.Age)).Prepend(name)
                    .Select(shape => BuildingModel.Road(shape, shape == name ? LookOf(row).Sprite : BuildingLook.RoadSprite(style, shape))),
                _ when row("modelId2") is { Length: > 0 } open =>
                    [BuildingModel.Of(name, LookOf(row), SizeOf(type)),
                        BuildingModel.Of(open, BuildingLook.Of(style, type, "open"), SizeOf(type))],
                _ => [BuildingModel.Of(name, LookOf(row), SizeOf(type))],
            };
        }

        // Asked only for ordinary buildings, so walls, towers and roads need no row in
        // CityBuilding.csv.
        int SizeOf(int type) =>
            sizes.TryGetValue(type, out var size) ? size : throw new InvalidDataException($"CityBuilding.csv has no building {type}");

        HouseStyle StyleOf(Func<string, string> row) =>
            book.Style(book.Civilisations.FirstOrDefault(known => known.Id == Whole(row("civType")))
                ?? throw new InvalidDataException($"no civilisation has the id {row("civType")}"), Whole(row("age")));

        // Roads take a look with an empty solid, which BuildingPicture answers with its street
        // scene.
        BuildingLook LookOf(Func<string, string> row) =>
            Whole(row("type")) == Road ? BuildingLook.OfRoad(StyleOf(row)) : BuildingLook.Of(StyleOf(row), Whole(row("type")));

        // Each row becomes a function from column name to cell text, so a number is parsed only
        // where it is used.
        IEnumerable<Func<string, string>> Rows<T>()
        {
            var table = tables[TableNames.Of(typeof(T))];
            return table.Rows.Select(row => (Func<string, string>)(column => row.Cells[table.IndexOf(column)]));
        }

        void Save(string file, IEnumerable<XElement> templates)
        {
            var path = Path.Combine(output, file);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            new XElement("templates", templates).Save(path);
        }
    }

    private static int Whole(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
