using WrackleGame;

namespace Wrackle.Tests;

public sealed class PortraitTests
{
    [Fact]
    public void Head_shots_are_taken_one_a_frame_and_each_once()
    {
        using var town = Town.Start(drifters: 3);
        town.Run(1);
        var (first, second, gone) = (town.Drifters[0].Descriptor, town.Drifters[1].Descriptor, town.Drifters[2].Descriptor);
        var before = PortraitGenerator.ReturnStaticPortrait(first);
        var taken = town.Listen(GameEventType.AgentPortraitGenerated);

        foreach (var descriptor in new[] { first, first, gone, second, first }) PortraitGenerator.GeneratePortrait(descriptor);
        town.Drifters[2].KillAgent();
        town.Game.Step(0);
        Assert.Single(taken);
        town.Run(1);

        Assert.Equal(2, taken.Count);
        Assert.Same(before, PortraitGenerator.ReturnStaticPortrait(first));
        Assert.False(PortraitGenerator.HasStaticPortrait(gone));
    }

    [Fact]
    public void No_head_shot_is_taken_while_a_minimised_game_paints_nothing()
    {
        using var town = Town.Start(drifters: 1);
        town.Run(1);
        var taken = town.Listen(GameEventType.AgentPortraitGenerated);

        App.SetPaused(true);
        PortraitGenerator.GeneratePortrait(town.Drifters[0].Descriptor);
        town.Run(1);
        Assert.Empty(taken);

        App.SetPaused(false);
        town.Run(1);
        Assert.Single(taken);
    }

    [Fact]
    public void A_stranger_without_a_body_gets_a_head_shot_on_asking()
    {
        using var town = Town.Start(drifters: 1);
        var stranger = AgentDescriptor.CreateInstance();

        var texture = PortraitGenerator.ReturnPortraitTexture(stranger);
        town.Run(1);

        Assert.Same(texture, PortraitGenerator.ReturnStaticPortrait(stranger));
    }

    [Fact]
    public void A_wish_that_no_background_meets_leaves_all_to_draw_from()
    {
        using var town = Town.Start(drifters: 0);
        var all = AgentDescriptor.GetProperties().PresentBackgrounds;

        Assert.Equal(all, CharacterPreview.FilterBackgrounds(all, DrifterAttributes.AttributeType.Architect));
    }

    [Fact]
    public void The_drifter_panel_lends_the_live_portrait_and_takes_it_back()
    {
        using var town = Town.Start(drifters: 2);
        var (selected, speaker) = (town.Drifters[0].Descriptor, town.Drifters[1].Descriptor);
        GameManager.UIManager!.DisplayPanel(town.Drifters[0]);
        PortraitGenerator.EnableDynamicPortraitDrifter(speaker);

        Assert.False(PortraitGenerator.DisableDynamicPortraitDrifter(selected));
        town.Run(0.5f);
        Assert.Same(speaker, PortraitGenerator.DynamicPortraitDrifter);

        PortraitGenerator.DisableDynamicPortraitDrifter(speaker);
        town.Run(0.5f);
        Assert.Same(selected, PortraitGenerator.DynamicPortraitDrifter);
    }
}
