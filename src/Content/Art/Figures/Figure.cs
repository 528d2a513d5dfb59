/*
 * Turns one recipe into two lists, joints and pieces, and poses them as often as asked. The
 * constructor walks the steps in order through AddAll, which is entered again for the steps of a
 * part; _joint and _onlyIn remember where the next piece belongs and in which states it shows.
 * Numbers are read then, so a piece holds a finished placement and a delegate that adds its shape.
 * Pose changes neither list: it sums the motions into one matrix per joint, passes over hidden
 * pieces and runs the delegates on a new Model.
 */
namespace Content;

/// <summary>A figure's recipe, read into joints and the solids on them, which gives a model for any moment of any state.</summary>
internal sealed class Figure
{
    /// <summary>Facing 0 looks away from the viewer, 2 to the left and 4 at the viewer; the game mirrors them for the right.</summary>
    public const int Facings = 5;

    private const int DeepestUse = 12;

    // These are the figure's, but a section hands them to every line.
    private static readonly string[] s_figureKeys = ["states", "moves", "pictures", "stature"];
    private static readonly string[] s_placeKeys = [.. s_figureKeys, "at", "yaw", "pitch", "roll", "scale", "step", "spin"];
    private static readonly string[] s_solidKeys = [.. s_placeKeys, .. FigureShapes.Keys];

    private readonly FigureBook _book;
    /// <summary>
    /// The root has index 0 and no parent. JointOf finds only joints that are already listed, so a
    /// parent's index is lower than its child's, which lets Pose place them in one pass.
    /// </summary>
    private readonly List<Joint> _joints = [new("root", -1, default)];
    private readonly List<Piece> _pieces = [];
    /// <summary>
    /// Set together by 'on' and 'joint' lines. AddPart does not put them back, so what a part sets
    /// last also holds for the lines after it.
    /// </summary>
    private int _joint;
    private string[] _onlyIn = [];

    public Figure(FigureBook book, KitRecipe recipe)
    {
        (_book, Head) = (book, recipe.Head);
        States = [.. Head.List("states").Select(name => book.States.GetValueOrDefault(name) ?? throw Head.Error($"'{name}' is no state"))];
        // Pose looks these names up without a check, so an unknown one has to fail here.
        if (Head.List("moves").FirstOrDefault(name => !book.Motions.ContainsKey(name)) is { } unknown)
            throw Head.Error($"'{unknown}' is no motion");
        Head.Allow([.. s_figureKeys, "backdrop", .. book.Names]);
        AddAll(recipe, KitValues.None.With(Head), Matrix4x4.Identity, 0);
    }

    public RecipeLine Head { get; }

    public IReadOnlyList<FigureState> States { get; }

    public static float YawOf(int facing) => -45f * facing;

    public Model Pose(FigureState state, int frame, float yaw, int sides)
    {
        // A motion may have an addition for one state: for the move 'walk' in the state 'idle',
        // the tracks of 'walk' and those of 'walk-idle', if it exists, are taken together.
        var tracks = Head.List("moves")
            .SelectMany(name => _book.Motions[name].Concat(_book.Motions.GetValueOrDefault($"{name}-{state.Name}") ?? []))
            .ToLookup(track => track.Joint);
        var places = new Matrix4x4[_joints.Count];
        foreach (var (index, joint) in _joints.Index())
        {
            // Shifts, angles and growths are summed before a matrix is made. A joint of scale 1.2
            // rests at a growth of 0.2, so a track that adds 0.5 gives it a scale of 1.7.
            var pose = tracks[joint.Name].Aggregate(joint.Rest, (sum, track) => sum + track.At(state.TimeOf(frame), state.Loops));
            // Vectors multiply from the left, so the joint's own pose applies first and its
            // parent's place after it.
            places[index] = joint.Parent < 0 ? pose.Matrix : pose.Matrix * places[joint.Parent];
        }

        var model = new Model { Sides = sides };
        using var whole = model.At(Vector3.Zero, yaw, scale: Head.Number("stature", 1));
        foreach (var piece in _pieces.Where(piece => piece.OnlyIn.Length == 0 || piece.OnlyIn.Contains(state.Name)))
        {
            // A joint shrunk to nothing hides its pieces and, through the product above, those of
            // its children. AddLink relies on this, because it inverts the matrix of its joint.
            if (places[piece.Joint].GetDeterminant() == 0)
                continue;
            using (model.With(piece.Placement * places[piece.Joint]))
                piece.Add(model, places);
        }

        return model;
    }

    private void AddAll(KitRecipe recipe, KitValues values, Matrix4x4 outer, int depth)
    {
        foreach (var step in recipe.Steps.Select(line => new KitStep(line, values)))
        {
            // Solids are tried before parts, so a part named like a solid, such as 'ball', would
            // not be reached.
            if (step.Word(0) == "joint")
                AddJoint(step);
            else if (step.Word(0) == "on")
                (_joint, _onlyIn) = (JointOf(step, step.Word(1)), step.Line.List("in"));
            else if (step.Word(0) == "link")
                AddLink(step);
            else if (FigureShapes.Read(step) is { } solid)
                AddSolid(step, solid, outer);
            else
                AddPart(step, outer, depth);
        }
    }

    private void AddJoint(KitStep step)
    {
        step.Line.Allow([.. s_placeKeys, "on"]);
        step.Line.AllowWords(2);
        if (_joints.Exists(joint => joint.Name == step.Word(1)))
            throw step.Line.Error($"the joint '{step.Word(1)}' exists already");
        // Growth is what exceeds a scale of 1, so that tracks can add to it. The outer placement
        // of a part moves its solids but is not applied to joints.
        _joints.Add(new Joint(step.Word(1), JointOf(step, step.Text("on")), PoseOf(step) with { Growth = step.Number("scale", 1) - 1 }));
        (_joint, _onlyIn) = (_joints.Count - 1, []);
    }

    private void AddSolid(KitStep step, Action<Model, Surface> solid, Matrix4x4 outer)
    {
        step.Line.Allow(s_solidKeys);
        step.Line.AllowWords(2, "mirror");
        var surface = step.Word(1, _book.Surface);
        // AddRange runs the query at once, so each copy keeps the joint and states that are
        // current now.
        _pieces.AddRange(Copies(step).Select(copy => new Piece(_joint, copy * outer, _onlyIn, (model, _) => solid(model, surface))));
    }

    /// <summary>An arm, a leg or a rope from the present joint to another. It bends by as much as it is longer than the way.</summary>
    private void AddLink(KitStep step)
    {
        step.Line.Allow([.. s_figureKeys, "from", "to", "r", "length", "bend", "lower"]);
        step.Line.AllowWords(2);
        var upper = step.Word(1, _book.Surface);
        var lower = step.Has("lower") ? step.Text("lower", _book.Surface) : upper;
        var (start, end, from) = (_joint, JointOf(step, step.Text("to")), FigureShapes.Vector(step, "from", 0));
        var (radii, length, bend) = (FigureShapes.Vector(step, "r"), step.Number("length", 0), FigureShapes.Vector(step, "bend", 0));
        _pieces.Add(new Piece(start, Matrix4x4.Identity, _onlyIn, (model, places) =>
        {
            // The link is drawn in the space of its start joint, so the end joint's place is
            // brought into that space first.
            Matrix4x4.Invert(places[start], out var toOwn);
            var to = Vector3.Transform(places[end].Translation, toOwn);
            // Pythagoras gives the height of the bend: with a length of 5 and a way of 3, the root
            // is 4 and the middle moves by 2. If bend is 1 long and square to the way, both halves
            // are then 2.5. A length shorter than the way, or none, gives a straight link.
            var middle = (from + to) / 2 + bend * MathF.Sqrt(Math.Max(0, length * length - Vector3.DistanceSquared(from, to))) / 2;
            using var whole = model.Joined();
            model.Capsule(upper, from, middle, radii.X, radii.Y);
            model.Capsule(lower == upper ? upper : lower, middle, to, radii.Y, radii.Z);
        }));
    }

    private void AddPart(KitStep step, Matrix4x4 outer, int depth)
    {
        var part = _book.Parts.GetValueOrDefault(step.Word(0)) ?? throw step.Error(0, $"'{step.Word(0)}' is no solid and no part");
        // Stops a part that leads back to itself. The figure's own steps have depth 0, so 13 parts
        // can be nested and a use inside the 13th throws.
        if (depth > DeepestUse)
            throw step.Line.Error($"'{part.Head.Name}' uses itself");
        step.Line.Allow([.. s_placeKeys, .. _book.Names]);
        step.Line.AllowWords(1, "mirror");
        foreach (var copy in Copies(step))
            AddAll(part, step.ValuesFor(part.Head), copy * outer, depth + 1);
    }

    private int JointOf(KitStep step, string name) =>
        _joints.FindIndex(joint => joint.Name == name) is >= 0 and var index ? index : throw step.Line.Error($"'{name}' is no joint");

    /// <summary>
    /// Gives a placement for each combination of side, step and turn: 'mirror' with 3 steps and a
    /// spin of 4 makes 24. The order of the product matters: a copy is placed, moved along the
    /// stride, turned about the y axis and mirrored last, so the mirror flips the whole
    /// arrangement.
    /// </summary>
    private static IEnumerable<Matrix4x4> Copies(KitStep step)
    {
        var placed = Matrix4x4.CreateScale(FigureShapes.Vector(step, "scale", 1)) * PoseOf(step).Matrix;
        // Three numbers for the way between copies and a fourth for their count; the default is a
        // single copy that stays in place.
        var stride = step.Has("step") ? step.Numbers("step", 4) : [0, 0, 0, 1];
        var turns = (int)step.Number("spin", 1);
        return
            from side in step.Line.Has("mirror") ? new[] { 1, -1 } : [1]
            from index in Enumerable.Range(0, (int)stride[3])
            from turn in Enumerable.Range(0, turns)
            select placed * Matrix4x4.CreateTranslation(new Vector3(stride) * index)
                * Matrix4x4.CreateRotationY(MathF.Tau * turn / turns) * Matrix4x4.CreateScale(side, 1, 1);
    }

    private static JointPose PoseOf(KitStep step) =>
        new(FigureShapes.Vector(step, "at", 0), new(step.Number("yaw", 0), step.Number("pitch", 0), step.Number("roll", 0)), 0);

    private sealed record Joint(string Name, int Parent, JointPose Rest);

    private sealed record Piece(int Joint, Matrix4x4 Placement, string[] OnlyIn, Action<Model, Matrix4x4[]> Add);
}
