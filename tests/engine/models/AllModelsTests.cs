namespace Wrackle.Tests;

public sealed class AllModelsTests : HeadlessTest
{
    [Fact]
    public void Every_model_can_be_baked_and_is_light_from_afar()
    {
        var models = new ModelLibrary(Path.Combine(Content.Folder, "models"),
            new(Path.Combine(Path.GetTempPath(), "wrackle-models")));
        models.Prepare(models.Names);

        Assert.All(models.Names, name =>
        {
            var model = models.Get(name);
            var triangles = Enumerable.Range(-1, model.Layout.Parts.Length + 1)
                .Sum(part => model.FormsOf(part).Far.TriangleCount);
            Assert.InRange(triangles, 1, 1500);
        });
    }
}
