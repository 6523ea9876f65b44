using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public class BuildableDefinitionTests
{
    [Fact]
    public void Every_building_can_be_told_apart_reached_and_safely_switched()
    {
        using var town = Town.Start(drifters: 0);
        Assert.Equal(Assets.All<BuildableProperties>().ToHashSet(), BuildableSettings.Current.Buildables.ToHashSet());
        Assert.All(BuildableSettings.Current.Buildables, kind =>
        {
            Assert.NotNull(kind.Icon);
            Assert.DoesNotMatch("^$|%[A-Z]+%", kind.GetDescription());
            Assert.False(kind.ShowActivationElement && kind.Prefab.Get<Hookable>().Exists(), "It would cut its walkways loose");
            if (kind.Upgrade is not { } upgrade) return;
            Assert.Empty(kind.Modules.Except(upgrade.Modules));
            Assert.All(kind.RequiredResources, held => Assert.Contains(upgrade.RequiredResources,
                wanted => wanted.ItemProperties == held.ItemProperties && wanted.Amount >= held.Amount));
        });
    }

    [Theory]
    [InlineData(BuildablePanelElementId.StorageFilter, true, true)]
    [InlineData(BuildablePanelElementId.Malfunction, true, true)]
    [InlineData(BuildablePanelElementId.Storage, false, true)]
    [InlineData(BuildablePanelElementId.Activation, false, false)]
    [InlineData(BuildablePanelElementId.Workshop, false, false)]
    public void A_site_shows_only_some_of_the_elements_of_the_finished_store(BuildablePanelElementId id, bool site, bool finished)
    {
        const BuildablePanelElementId Own = BuildablePanelElementId.Storage | BuildablePanelElementId.StorageFilter;
        var store = new BuildableProperties { UIElements = Own };
        Assert.Equal((site, finished), (store.ReturnShowElement(id, false), store.ReturnShowElement(id, true)));
    }

    [Theory]
    [InlineData(0.1f, 1)]
    [InlineData(0.5f, 2)]
    [InlineData(0.99f, 2)]
    [InlineData(1, 3)]
    public void A_builder_moves_on_with_the_progress(float progress, float place)
    {
        using var town = Town.Start(drifters: 0);
        static BuildSlot Slot(float threshold, float x) =>
            new() { Threshold = threshold, TransformData = new(new(x, 0, 0), Vector3.Zero, Vector3.One) };
        var slots = new BuildSlots { Slots = [Slot(0.3f, 1), Slot(0.5f, 2), Slot(1, 3)] };
        var builder = new SceneObject("Builder").Transform;
        slots.Attach(builder);
        slots.SetProgress(progress);
        Assert.True(slots.TryReturnPlace(builder, out var found));
        Assert.Equal(place, found.Position.X);
    }
}
