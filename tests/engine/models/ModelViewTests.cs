/*
 * Shows models through ModelView in a scene, from the children it gives a template to variants,
 * building stages and walkable ground. Each test writes the same palette and models into content
 * of its own, and the cache folder lies inside it. Tests with a figure go through MakeDoll, which
 * opens the models, loads the Doll text and makes a copy of its template. The last theory loads
 * faulty texts instead and reads the message of the fault.
 */
namespace Wrackle.Tests;

public sealed class ModelViewTests : HeadlessTest
{
    sealed class Gripper : Component
    {
        /// <summary>
        /// Filled from the path in the Doll text, which leads through a part to an anchor, so these
        /// children must be there when the reference is resolved.
        /// </summary>
        [Authored] public Transform Grip = null!;
    }

    /// <summary>
    /// The doll and the robot share the names body, arm_left and grip_left, so that one can be
    /// swapped for the other under the same animation. The body rests at height 1 in the doll and
    /// at 2 in the robot.
    /// </summary>
    const string Texts = """
        doll:
          bend: 0
          items: [{lamp: true, at: [0, 2, 0]}]
          parts:
            body: {at: [0, 1, 0], items: [{box: [0.4, 0.5, 0.2], c: coat}]}
            arm_left:
              {parent: body, mirror: true, at: [-0.3, 0.4, 0], items: [{box: [0.1, 0.1, 0.1], c: wood}, {anchor: grip_left}]}
          variants:
            hat:
              flat: {body: [{box: [0.4, 0.1, 0.4], at: [0, 0.5, 0], c: wood}]}
              tall: {body: [{box: [0.2, 1, 0.2], at: [0, 0.5, 0], c: wood}]}
        robot:
          parts:
            body: {at: [0, 2, 0], items: [{box: [1, 1, 1], c: wood}]}
            arm_left: {parent: body, items: [{box: [0.1, 0.1, 0.1], c: wood}, {anchor: grip_left}]}
        raft: {items: [{deck: [4, 10], run: z, c: wood}]}
        tower:
          bend: 0
          items:
          - {box: [2, 10, 2], c: wood}
          - {lamp: true}
          - {anchor: shelf, at: [0, 1, 0], rep: {n: 3, step: [0, 1, 0]}}
          - {ground: [[0, 1, 0], [4, 1, 0], [4, 1, 1], [1, 1, 1], [1, 1, 4], [0, 1, 4]]}
          - {ground: [[0, 1, 4], [1, 1, 4], [1, 2, 6], [0, 2, 6]]}
        """;

    /// <summary>
    /// The clip moves the body up by 1 from its rest. The torch hangs on grip_right, which no text
    /// names: it comes from mirroring the left arm.
    /// </summary>
    const string Doll = """
        PoseClip raise: { turns: { arm_left: { 0: 0 0 90 } }, moves: { body: { 0: 0 1 0 } } }
        AnimatorTable doll: { states: [Raise raise, Still] }
        Template doll:
          ModelView: { model: doll }
          Animator: { table: doll }
          Gripper: { grip: /body/arm_left/grip_left }
          at /body/arm_right/grip_right: { /Torch: {} }
        """;

    readonly WrittenContent _content;

    public ModelViewTests()
    {
        _content = new();
        _content.Write("models/palette.yaml", "wood: \"#B98656\"\nwooddk: \"#7D563C\"\nslots:\n  coat: \"#E0A63E\"\n");
        _content.Write("models/models.yaml", Texts);
        // A folder inside the test's own content lets a test tell from its existence whether
        // anything was baked.
        App.CacheFolder = Path.Combine(Content.Folder, "cache");
    }

    public override void Dispose()
    {
        _content.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Parts_and_anchors_are_children_of_the_template_without_any_bake()
    {
        Content.LoadText(Doll);
        var template = Assets.Get<Template>("doll").Root;

        var doll = template.Instantiate();

        // The body at (0, 1, 0) and the arm at (-0.3, 0.4, 0) add up, as the anchor has no offset
        // of its own.
        Assert.Equal(new(-0.3f, 1.4f, 0), template.Get<Gripper>()!.Grip.Position);
        // The copy must point at its own anchor and not at the one in the template.
        Assert.Same(doll.Get<ModelView>()!.Find("grip_left"), doll.Get<Gripper>()!.Grip);
        Assert.True(doll.Find("body/arm_right/grip_right/Torch").Exists());
        Assert.Equal(Count(template), Count(doll));
        Assert.False(Directory.Exists(App.CacheFolder));
    }

    [Fact]
    public void The_copy_of_a_moving_figure_has_its_parts_once_and_moves_from_their_rest()
    {
        var doll = MakeDoll();
        // The step moves the body before the copy is made, so the copy is taken from a figure that
        // is off its rest.
        Game.Step();

        var copy = doll.Instantiate();
        Game.Step();

        Assert.Equal(Count(doll.SceneObject), Count(copy.SceneObject));
        Assert.Equal(doll.Meshes.Select(mesh => mesh.Forms), copy.Meshes.Select(mesh => mesh.Forms));
        // Rest 1 and move 1 make 2. Had the copy taken the moved height of 2 for its rest, the
        // body would now stand at 3.
        Assert.Equal(2, copy.Find("body")!.LocalPosition.Y);
    }

    [Fact]
    public void A_swapped_model_animates_and_keeps_what_it_holds_and_none_shows_nothing()
    {
        var doll = MakeDoll();
        var hammer = new SceneObject("hammer", doll.Find("grip_left"));
        Game.Step();

        doll.ModelName = "robot";
        Game.Step();

        // The robot's rest of 2 and the clip's move of 1. The hammer outlives the swap, since the
        // robot has a grip_left too, while its unmirrored arm leaves no arm_right.
        Assert.Equal(3, doll.Find("body")!.LocalPosition.Y);
        Assert.True(hammer.Exists());
        Assert.False(doll.SceneObject.Find("body/arm_right").Exists());

        doll.ModelName = "tower";
        doll.Model = null;
        Game.Step();

        Assert.True(MeshGroup.All.IsEmpty);
        Assert.Equal(0, doll.Transform.ChildCount);
    }

    /// <summary>
    /// Boxes stand on their position: the flat hat reaches from 0.5 to 0.6 and the tall one to 1.5.
    /// The bare body ends at 0.5.
    /// </summary>
    [Theory]
    [InlineData(null, 0.6f)]
    [InlineData("tall", 1.5f)]
    [InlineData("", 0.5f)]
    public void A_group_shows_its_first_variant_unless_another_is_chosen(string? hat, float height)
    {
        var doll = MakeDoll();
        if (hat is not null) doll.SetVariant("hat", hat);

        // Looking at a copy also proves that the choice is carried over by Instantiate.
        var body = doll.Instantiate().Find("body")!.SceneObject.Get<MeshRenderer>()!;

        Assert.Equal(height, body.Mesh!.Bounds.Max.Y, 0.01f);
    }

    [Fact]
    public void A_building_grows_stage_by_stage_and_its_lamp_burns_when_it_is_finished()
    {
        Models.Open(Path.Combine(Content.Folder, "models"));
        var tower = new SceneObject("tower").Add<ModelView>();
        tower.ModelName = "tower";

        List<(float Height, int Lamps)> seen = [];
        foreach (var progress in (float[])[0, 0.3f, 0.6f, 0.99f, 1])
        {
            tower.Stage = ModelView.StageAt(progress);
            seen.Add((tower.Get<MeshRenderer>()!.Bounds.Max.Y, Light.All.Length));
        }

        // Five growing heights mean five different stages, even for 0.99 and 1.
        Assert.All(seen.Zip(seen.Skip(1)), pair => Assert.True(pair.First.Height < pair.Second.Height));
        Assert.InRange(seen[2].Height, 3, 7);
        // The lamp belongs to the last stage, which StageAt gives at 1 but not yet at 0.99.
        Assert.Equal([0, 0, 0, 0, 1], seen.Select(stage => stage.Lamps));
    }

    [Fact]
    public void A_bare_deck_is_laid_from_its_front_on_floats_that_are_all_there()
    {
        Models.Open(Path.Combine(Content.Folder, "models"));
        var raft = Models.Get("raft");

        var stages = Enumerable.Range(0, 5).Select(stage => raft.FormsOf(ModelLayout.Body, null, stage).Low).ToArray();

        // Vertices above 0.56 belong to the boards. The lowest Z among them is how far the deck
        // has come, and rounding takes out small unevenness.
        var boardsEnd = stages.Select(
            mesh => mesh.Vertices.Where(vertex => vertex.Position.Y > 0.56f).Min(vertex => vertex.Position.Z));
        // The deck of 10 runs from 5 to -5 and grows by 2 a stage, beginning with the first: 5 - 2
        // = 3.
        Assert.Equal([3, 1, -1, -3, -5], boardsEnd.Select(z => MathF.Round(z)));
        // The first stage is already about as long as the finished raft, because the floats below
        // are complete while the boards cover only a fifth.
        Assert.InRange(stages[0].Bounds.Size.Z, 9.5f, 10.1f);
    }

    [Fact]
    public void Namesakes_are_numbered_and_outlines_become_one_ground()
    {
        Content.LoadText("Template tower: { WalkableMesh: {}, ModelView: tower }");
        var tower = Assets.Get<Template>("tower").Root.Instantiate();

        // The way leads from one arm of the L around its inner corner at (1, 1) and up the slope,
        // so it can be complete only if both outlines are joined along the edge at Z = 4.
        var path = tower.Get<WalkableMesh>()!.FindPath(new(3.9f, 1, 0.9f), new(0.9f, 2, 6));

        Assert.Equal([1, 2, 3], tower.Get<ModelView>()!.Anchors("shelf").Select(shelf => shelf.Position.Y));
        Assert.Equal(WalkStatus.Complete, path.Status);
        // About 2.9 to the inner corner, 3 along the flat and 2.24 up the slope, which rises 1
        // over 2: 8.14 in all.
        Assert.InRange(path.Length, 7.9f, 8.2f);
    }

    [Theory]
    [InlineData("Template a: { ModelView: { model: dol } }", "there is no model 'dol' (did you mean 'doll'?)")]
    [InlineData("ModelIcon a: { model: dol }", "there is no model 'dol'")]
    [InlineData("Template a: { ModelView: { model: doll, colors: { coatt: white } } }", "no colour slot 'coatt'")]
    [InlineData("Template a: { ModelView: { model: doll, variants: { hat: tal } } }", "did you mean 'hat: tall'")]
    [InlineData("AnimatorTable a: { states: [Idle], changes: [{ to: Wlak }] }", "there is no state 'Wlak'")]
    [InlineData("AnimatorTable a: { states: [Idle], changes: [{ from: Idle Run, to: Idle }] }", "there is no state 'Run'")]
    [InlineData("AnimatorTable a: { states: [Idle], changes: [{ to: Idle, when: [Tired] }] }", "there is no parameter 'Tired'")]
    [InlineData("AnimatorTable a: { states: [{ name: Idle, speedParameter: Pace }] }", "there is no parameter 'Pace'")]
    [InlineData("AnimatorTable a: { parameters: [Job], states: [A], choices: [{ state: A, when: [Job Is Nap] }] }", "'Nap'")]
    [InlineData("PoseClip a: { length: 1, markers: [1.5 HandOver] }", "lies outside the clip")]
    public void A_wrong_name_stops_the_load(string text, string message)
    {
        // Assert.Single also demands that one mistake is reported once and brings no further
        // faults after it.
        var fault = Assert.Single(Assert.Throws<ContentException>(() => Content.LoadText(text)).Faults);
        Assert.Contains(message, fault.Message, StringComparison.Ordinal);
    }

    static ModelView MakeDoll()
    {
        Models.Open(Path.Combine(Content.Folder, "models"));
        Content.LoadText(Doll);
        // Needs both steps above: the template comes from the loaded text, and that text names a
        // model from the opened folder.
        return Assets.Get<Template>("doll").Root.Get<ModelView>()!.Instantiate();
    }

    /// <summary>
    /// Counts the root as well, so a lone object gives 1.
    /// </summary>
    static int Count(SceneObject root) => 1 + root.Transform.Children.ToArray().Sum(child => Count(child.SceneObject));
}
