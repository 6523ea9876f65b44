/*
 * Bakes small models from text written into a temporary folder and looks at both the models and
 * the files they leave behind. Library writes the palette and the text and returns a ModelLibrary
 * on a cache folder below the same root. Files, FileOf and Baked then find what was baked there,
 * so a test can compare, damage or delete it. Every call of Library overwrites the text of the one
 * before, while a cache folder keeps its files until Dispose.
 */
namespace Wrackle.Tests;

public sealed class ModelLibraryTests : HeadlessTest
{
    /// <summary>
    /// The coat is the first and only slot, which is why a part coloured with it must carry
    /// Finish.Slot(0).
    /// </summary>
    const string Palette = "wood: \"#B98656\"\nslots:\n  coat: \"#E0A63E\"\n";

    readonly string _folder = Directory.CreateTempSubdirectory("models").FullName;

    public override void Dispose()
    {
        Directory.Delete(_folder, true);
        base.Dispose();
    }

    [Fact]
    public void The_same_text_bakes_the_same_model()
    {
        const string shed = """
            shed:
              items:
              - {planks: [2, 2, 0.1], run: y, c: wood, ragged: 0.1}
              - {ball: 0.5, jit: 0.1, at: [0, 2, 0], c: wood, rep: {n: 3, step: [0.4, 0, 0], jit: 0.1}}
            """;
        // Two cache folders force two bakes: with a shared one the second library could read the
        // file of the first, and the bytes would be equal whatever the baker did.
        Library(shed, "one").Get("shed");
        Library(shed, "two").Get("shed");

        Assert.Equal(Baked("one", "shed"), Baked("two", "shed"));
    }

    [Fact]
    public void Only_what_changed_is_baked_again_and_damage_is_mended()
    {
        const string texts = """
            box: {items: [{box: [1, 1, 1], c: wood}]}
            pile: {items: [{use: box}, {use: box, at: [0, 1, 0]}]}
            ball: {floor: none, items: [{ball: 1, c: wood}]}
            """;
        var before = Library(texts);
        before.Prepare(before.Names);
        var ball = FileOf("cache", "ball");
        // Cutting off the last 100 bytes leaves a damaged file under a name that still fits its
        // unchanged text.
        File.WriteAllBytes(ball, File.ReadAllBytes(ball)[..^100]);

        var changed = Library(texts.Replace("[1, 1, 1]", "[2, 1, 1]", StringComparison.Ordinal));
        changed.Prepare(changed.Names);

        // The pile's own text is the same, but it uses the changed box. It is therefore baked
        // under a second name, beside the file of the first bake.
        Assert.Equal(2, Files("cache", "pile").Length);
        Assert.Equal([ball], Files("cache", "ball"));
        // The boxes are stacked along Y, so the pile is as wide as one box, now 2 instead of 1.
        Assert.InRange(changed.Get("pile").Full.Bounds.Size.X, 1.9f, 2.1f);
        Assert.Equal(80, changed.Get("ball").Full.TriangleCount);
    }

    [Fact]
    public void A_published_game_brings_its_models_along_and_writes_nothing()
    {
        var baked = Library("box: {items: [{box: [1, 1, 1], c: wood}]}", "shipped").Get("box");

        var texts = Path.Combine(_folder, "texts");
        // The second cache folder already holds the bake of the same text. Finding it there must
        // not even create the first folder.
        var player = new ModelLibrary(texts, new(Path.Combine(_folder, "player"), Path.Combine(_folder, "shipped")));

        Assert.Equal(baked.Full.Vertices, player.Get("box").Full.Vertices);
        Assert.False(Directory.Exists(Path.Combine(_folder, "player")));
    }

    [Fact]
    public void At_a_lower_quality_the_full_forms_are_read_only_when_they_are_asked_for()
    {
        const string mill = "mill: {items: [{ball: 1, c: wood}], parts: {wheel: {items: [{box: [1, 2, 1], c: wood}]}}}";
        var whole = Library(mill).Get("mill");
        Display.Quality = Quality.Low;
        var light = Library(mill).Get("mill");
        var full = Path.ChangeExtension(FileOf("cache", "mill"), "full");
        // Deleting the file shows when it is needed: reading Low must leave it missing, and asking
        // for Full must bring it back with the same vertices.
        File.Delete(full);

        Assert.Equal(whole.Low.Vertices, light.Low.Vertices);
        Assert.False(File.Exists(full));
        Assert.Equal(whole.Full.Vertices, light.Full.Vertices);
        Assert.Equal(whole.FormsOf(0).Full.Vertices, light.FormsOf(0).Full.Vertices);
        Assert.True(File.Exists(full));
    }

    [Fact]
    public void Parts_hang_on_each_other_and_the_left_side_gives_the_right_one()
    {
        var doll = Library("""
            doll:
              bend: 0
              items: []
              parts:
                body: {at: [0, 1, 0], items: [{box: [0.4, 0.5, 0.2], c: coat}]}
                arm_left: {parent: body, mirror: true, at: [0.3, 0.4, 0],
                  items: [{box: [0.1, 0.5, 0.1], at: [0.05, -0.5, 0], c: coat}]}
                hand_left: {parent: arm_left, mirror: true, at: [0, -0.5, 0],
                  items: [{box: [0.1, 0.1, 0.1], c: wood}, {anchor: grip_left, at: [0.02, 0, 0]}]}
            """).Get("doll");

        Assert.Equal(["body", "arm_left", "arm_right", "hand_left", "hand_right"], doll.Layout.Parts.Select(part => part.Name));
        // Each mirrored part follows its left one in the list, and a right hand hangs on the right
        // arm: hand_right has parent 2, not 1.
        Assert.Equal([-1, 0, 0, 1, 2], doll.Layout.Parts.Select(part => part.Parent));
        Assert.Equal(0.3f, doll.Layout.Parts[1].Pivot.X);
        Assert.Equal(-0.3f, doll.Layout.Parts[2].Pivot.X);
        // The arm's box lies at 0.05 from its pivot, so its mirror image lies at -0.05. The anchor
        // of the hand turns from 0.02 to -0.02 in the same way.
        Assert.Equal(-0.05f, doll.FormsOf(2).Full.Bounds.Center.X, 0.001f);
        Assert.Equal([("grip_left", 3), ("grip_right", 4)], doll.Layout.Anchors.Select(anchor => (anchor.Name, anchor.Part)));
        Assert.Equal(-0.02f, doll.Layout.Anchors[1].Position.X, 0.001f);
        Assert.Equal(Finish.Slot(0), doll.FormsOf(0).Full.Vertices[0].Finish);
    }

    /// <summary>
    /// Line and column count from 1 and point at the narrowest thing to blame: the short list in
    /// column 22, the unknown key in column 31, but the whole item in column 16 for a model that
    /// uses itself.
    /// </summary>
    [Theory]
    [InlineData("shed: {items: [{box: [1, 1], c: wood}]}", "(1,22)", "3 numbers")]
    [InlineData("shed:\n  items:\n  - {box: [1, 1, 1], c: plum}", "(3,5)", "plum")]
    [InlineData("shed:\n  items:\n  - {box: [1, 1, 1], c: wood, colour: red}", "(3,31)", "colour")]
    [InlineData("shed: {items: [{use: shed}]}", "(1,16)", "circle")]
    [InlineData("shed: {items: [{use: barn}]}", "(1,22)", "barn")]
    [InlineData("shed:\n  items: [", "(2,10)", "closed")]
    public void A_mistake_is_named_with_its_place(string text, string place, string about)
    {
        var fault = Assert.Throws<ModelFault>(() => Library(text).Get("shed"));

        Assert.Contains("models.yaml" + place, fault.Message, StringComparison.Ordinal);
        Assert.Contains(about, fault.Message, StringComparison.Ordinal);
    }

    ModelLibrary Library(string text, string cache = "cache")
    {
        var texts = Directory.CreateDirectory(Path.Combine(_folder, "texts")).FullName;
        File.WriteAllText(Path.Combine(texts, "palette.yaml"), Palette);
        File.WriteAllText(Path.Combine(texts, "models.yaml"), text);
        return new(texts, new(Path.Combine(_folder, cache)));
    }

    byte[] Baked(string cache, string name) => File.ReadAllBytes(FileOf(cache, name));

    /// <summary>
    /// Fails when a model has been baked under two names, so a test that expects several files asks
    /// Files.
    /// </summary>
    string FileOf(string cache, string name) => Assert.Single(Files(cache, name));

    string[] Files(string cache, string name) => Directory.GetFiles(Path.Combine(_folder, cache), name + ".*.model");
}
