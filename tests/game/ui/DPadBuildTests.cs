using WrackleGame;

namespace Wrackle.Tests;

public sealed class DPadBuildTests
{
    [Fact]
    public void Down_takes_a_building_in_hand_and_cancel_gives_the_D_pad_back()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 30, planks 10, rope 10");
        void Tap(PadButton button)
        {
            Devices.Post(new PadButtonEvent(1, button, true));
            town.Run(0.05f);
            Devices.Post(new PadButtonEvent(1, button, false));
            town.Run(0.5f);
        }
        Devices.Post(new PadConnected(1, "Pad", "xbox"));
        Tap(PadButton.Guide);

        Tap(PadButton.Down);
        Tap(PadButton.South);
        Assert.Equal(UIState.Building, UIManager.State);
        Assert.Single(Community.PlayerCommunity!.Buildables);

        Tap(PadButton.East);
        Assert.Equal(UIState.Normal, UIManager.State);
        Tap(PadButton.Right);
        Assert.Equal(DPadMenuId.GameSpeed, Scenes.FindAll<DPadMenuBase>().Single().Id);
    }

    [Fact]
    public void Letting_go_after_a_long_hold_takes_the_selected_card()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 30");
        Devices.Post(new PadConnected(1, "Pad", "xbox"));
        Devices.Post(new PadButtonEvent(1, PadButton.Guide, true));
        Devices.Post(new PadButtonEvent(1, PadButton.Guide, false));
        town.Run(0.5f);
        Devices.Post(new PadButtonEvent(1, PadButton.Down, true));
        town.Run(2.5f);
        Assert.Equal("walkway", EventSystem.Current!.Selected.OrNull()?.Name);
        Devices.Post(new PadButtonEvent(1, PadButton.Down, false));
        town.Run(0.5f);
        Assert.Equal(UIState.Building, UIManager.State);
    }
}
