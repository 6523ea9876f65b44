namespace Wrackle.Tests;

public sealed class AllModelsTests : HeadlessTest
{
    [Fact]
    public void Every_model_can_be_baked_and_is_light_from_afar()
    {
        var models = new ModelLibrary(Path.Combine(Content.Folder, "models"), Cache.Of("models"));
        models.Prepare(models.Names);

        Assert.All(models.Names, name =>
        {
            var model = models.Get(name);
            int Triangles(Detail detail) =>
                Enumerable.Range(-1, model.Layout.Parts.Length + 1).Sum(part => model.FormsOf(part)[detail].TriangleCount);
            // The baker thins out the bare model and each variant on its own, but not large scenery.
            var most = model.Layout.IsLarge ? 16000 : model.Layout.Variants.Length == 0 ? 1500 : 2000;
            Assert.InRange(Triangles(Detail.Far), 1, most);
            Assert.InRange(Triangles(Detail.Tiny), 1, 700);
        });
    }
}
