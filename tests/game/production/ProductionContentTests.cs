/*
 * Checks the content of producers in two ways: faulty definitions written as text must be refused,
 * and the buildings in the loaded assets must have the model anchors that their production needs.
 * The first test reads the faults out of the exception that the content loader throws. The second
 * walks the assets and gathers the gaps before it asserts, so that one run names them all.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class ProductionContentTests : GameTest
{
    [Theory]
    [InlineData("{ recipes: [] }", "it has no recipe")]
    [InlineData("{ recipes: [saw_planks] }", "it has no production project")]
    [InlineData("{ recipes: [press_water], exportCapacity: 4 }", "more than its export holds")]
    [InlineData("{ recipes: [press_water], energyCost: 1, energyItem: water }", "needs the tag Energy")]
    [InlineData("{ recipes: [press_water], type: Farm }", "no look for its slot")]
    [InlineData("{ recipes: [press_water], energyCost: 1 }\nTemplate mill: { Producer: { properties: mill } }", "nor a fuel")]
    public void A_producer_that_could_never_work_stops_the_load(string definition, string message)
    {
        // Assert.Single wants exactly one fault, so a row's definition must be wrong only in the
        // way it tests; a second fault fails the row even when the expected message is there.
        var faults = Assert.Throws<ContentException>(() => Content.LoadText($"ProductionProperties mill: {definition}")).Faults;
        Assert.Contains(message, Assert.Single(faults).Message, StringComparison.Ordinal);
    }

    [Fact]
    public void A_workshops_model_has_anchors_for_its_worker_and_goods_or_they_would_not_be_seen()
    {
        List<string> missing = [];
        foreach (var building in Assets.All<BuildableProperties>())
        {
            // Farms and buildings without a producer drop out here, so the anchors are asked only
            // of workshops.
            if (building.Prefab.Get<Producer>().OrNull() is not { IsFarm: false } producer) continue;
            var (model, production) = (producer.WorkerSlots.Parent!.SceneObject.Get<ModelView>()!, producer.Properties);
            Check("worker", production.ProductionProject is not null);
            Check("input", production.Recipes.Exists(recipe => recipe.RequiredItems.Count > 0));
            Check("output", true);

            void Check(string anchor, bool isNeeded)
            {
                if (isNeeded && !model.Anchors(anchor).Any()) missing.Add($"{building.AssetName}: {anchor}");
            }
        }
        Assert.Empty(missing);
    }
}
