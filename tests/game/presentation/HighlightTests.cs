using WrackleGame;

namespace Wrackle.Tests;

public sealed class HighlightTests
{
    const string Hover = "hover", Selected = "selected", None = "none";

    /// <summary>As it is drawn, not as the flags say.</summary>
    static string OutlineOf(IOutlineRenderControllerProvider thing)
    {
        if (thing.OutlineController!.Get<OutlineMark>() is not { Enabled: true } mark) return None;
        var colors = GameSettings.Instance!.FXSettings.OutlineColors!;
        return mark.Color == colors.HighlightColor ? Selected : mark.Color == colors.OutlineColor ? Hover : mark.Color.ToHex();
    }

    [Fact]
    public void Pointing_elsewhere_leaves_the_selected_building_its_outline()
    {
        using var town = Town.Start(drifters: 0);
        var (heart, store) = (town.Heart, town.Place("general_store", at: (12, 0), finished: true));
        heart.OutlineRenderer!.UpdateHoverObject();
        Assert.Equal(Hover, OutlineOf(heart));

        Selector.Select(heart.SceneObject, ObjectType.Buildable, playSelectionSound: false);
        heart.OutlineRenderer.ResetOutline();
        store.OutlineRenderer!.UpdateHoverObject();
        Assert.Equal((Selected, Hover), (OutlineOf(heart), OutlineOf(store)));

        store.OutlineRenderer.ResetOutline();
        Selector.DeselectAll();
        Assert.Empty(OutlineMark.All.ToArray());

        UIManager.SetState(UIState.Building);
        store.OutlineRenderer.UpdateHoverObject();
        Assert.Equal(None, OutlineOf(store));
    }

    [Fact]
    public void Drifters_share_the_outline_of_their_building_unless_they_are_selected()
    {
        using var town = Town.Start(drifters: 2);
        var (outline, stays, leaves) = (town.Heart.OutlineRenderer!, town.Drifters[0], town.Drifters[1]);
        Selector.Select(town.Heart.SceneObject, ObjectType.Buildable, playSelectionSound: false);
        outline.UpdateAgent(stays, true);
        outline.UpdateAgent(leaves, true);
        outline.UpdateAgent(leaves, false);
        Assert.Equal((Selected, None), (OutlineOf(stays), OutlineOf(leaves)));

        Selector.Select(leaves.SceneObject, ObjectType.CommunityMember, playSelectionSound: false);
        outline.UpdateAgent(leaves, true);
        outline.UpdateHoverObject();
        outline.ResetOutline();
        outline.UpdateAgent(leaves, false);
        Assert.Equal((None, None, Selected), (OutlineOf(town.Heart), OutlineOf(stays), OutlineOf(leaves)));
    }
}
