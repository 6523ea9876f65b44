using System.Numerics;
using WrackleGame;
using static Wrackle.Tests.BuildingHands;

namespace Wrackle.Tests;

public sealed class CableToolTests : IDisposable
{
    readonly Town _town = Town.Start(drifters: 1, stock: "planks 2");
    readonly BuildingHands _hands;

    public CableToolTests() => _hands = new(_town);

    public void Dispose() => _town.Dispose();

    [Theory]
    [InlineData(20, false)]
    [InlineData(19.9f, true)]
    public void A_target_at_the_link_range_is_refused_and_one_just_inside_is_taken(float distance, bool isTaken)
    {
        var from = _town.Place("energy_pole", (6, 0), finished: true).Get<EnergyGridConnector>()!;
        var to = _town.Place("energy_pole", (6 + distance, 0), finished: true).Get<EnergyGridConnector>()!;
        Assets.Get<EnergyGridConnectCursorProperties>("lay_cable").Start(from);
        ClickPlug(to);
        Assert.Equal(isTaken, from.IsConnected(to));
    }

    [Fact]
    public void A_click_on_a_plug_starts_a_cable_that_runs_on_until_it_fills_a_connector()
    {
        var pontoon = _town.Walkway(_town.Heart, (0, 4), (0, 10), finished: true).EndHookable!.Buildable;
        var battery = _town.Place("battery_bank", (7, 0), finished: true).Get<EnergyGridConnector>()!;
        var turbine = _town.Place("wind_turbine", (-7, 0), finished: true).Get<EnergyGridConnector>()!;
        Town.Cable(battery, _town.Heart);
        _hands.Take("energy_pole");
        _hands.Click(1, 12);
        _hands.Press(MouseButton.Right);
        var pole = Assert.Single(pontoon.Get<DecorationSlots>()!.Decorations);
        _town.RunUntil(() => !pole.IsInConstruction());

        var site = _town.Place("energy_pole", (0, -5)).Get<EnergyGridConnector>()!;
        ClickPlug(turbine);
        _hands.Press(MouseButton.Right);
        Assert.Null(Tool);
        ClickPlug(turbine);
        var tool = Assert.IsType<EnergyGridConnectCursorProperties>(Tool);
        Assert.DoesNotContain(site, tool.Candidates);
        Assert.False(GameManager.UIManager!.IsPanelOpen(PanelID.BuildablePanel));
        _hands.Click(-12, -9);
        ClickPlug(pole.Get<EnergyGridConnector>()!);
        Assert.DoesNotContain(turbine, tool.Candidates);
        ClickPlug(battery);
        Assert.Null(Tool);
        Assert.Equal(4, _town.HeartGrid.Links.Count);
    }

    [Fact]
    public void The_cable_in_hand_says_why_a_click_would_join_nothing()
    {
        var sails = Plug("Sails", -7, 0);
        var tool = Assets.Get<EnergyGridConnectCursorProperties>("lay_cable");
        tool.Start(_town.Heart.Get<EnergyGridConnector>()!);
        Assert.Null(ReasonOver(sails));
        _hands.Point(0, -20);
        _town.Game.Step();
        Assert.Equal("Nothing here takes a cable. Choose what is outlined", BuildablePreviewTooltip.Instance!.Reason);

        var (far, near, full) = (Plug("energy_pole", 40, 0), Plug("energy_pole", 50, 0), Plug("battery_bank", 55, 0));
        tool.Start(far);
        Assert.Equal("Sails: the plug is outside the ring. A cable mast carries the cable further", ReasonOver(sails));
        Town.Cable(far, near);
        Assert.Equal("These two are joined already", ReasonOver(near));
        Town.Cable(full, near);
        Town.Cable(full, Plug("energy_pole", 60, 0));
        Assert.Equal("Brine batteries: all plugs are taken", ReasonOver(full));
        var leaving = Plug("battery_bank", 40, 12);
        leaving.GetInParents<Buildable>()!.Salvage();
        tool.Start(far);
        Assert.Equal("Only a finished building takes a cable", ReasonOver(leaving));

        var lonely = Plug("energy_pole", 0, 60);
        tool.Start(lonely);
        Assert.Equal("Nothing finished within the ring takes a cable. A cable mast carries it further", ReasonOver(lonely));

        EnergyGridConnector Plug(string building, float x, float z) =>
            _town.Place(building, (x, z), finished: true).Get<EnergyGridConnector>()!;

        string? ReasonOver(EnergyGridConnector connector)
        {
            _town.Game.Step();
            Vector3 plug = connector.ConnectionTransform.Position;
            _hands.Point(plug.X, plug.Z, plug.Y);
            _town.Game.Step();
            return BuildablePreviewTooltip.Instance!.Reason;
        }
    }

    [Fact]
    public void The_sky_dome_takes_a_cable_again_after_its_only_one_was_cut()
    {
        var dome = _town.Place("ozone_shield", (12, 0), finished: true).Get<EnergyGridConnector>()!;
        var kettle = _town.Place("fusion_reactor", (12, 14), finished: true).Get<EnergyGridConnector>()!;
        Town.Cable(dome, kettle);
        EnergyGrid.Disconnect(dome, kettle);
        var tool = Assets.Get<EnergyGridConnectCursorProperties>("lay_cable");
        tool.Start(kettle);
        Assert.Contains(dome, tool.Candidates);
    }

    [Fact]
    public void What_the_cable_says_leaves_the_mast_in_sight_that_is_aimed_at()
    {
        var mast = _town.Place("energy_pole", (0, -9), finished: true).Get<EnergyGridConnector>()!;
        var heart = _town.Heart.Get<EnergyGridConnector>()!;
        Town.Cable(mast, _town.Heart);
        Assets.Get<EnergyGridConnectCursorProperties>("lay_cable").Start(heart);
        _town.Game.Step();
        var top = mast.ConnectionTransform.Position;
        for (var height = 0.5f; height < top.Y; height += 0.5f)
        {
            _hands.Point(top.X, top.Z, height);
            _town.Run(0.1f);
            Assert.Equal("These two are joined already", BuildablePreviewTooltip.Instance!.Reason);
            var plug = CameraController.MainCamera!.WorldToScreen(top);
            var hint = BuildablePreviewTooltip.Instance.RectTransform.ScreenRect;
            Assert.False(hint.Contains(new(plug.X, plug.Y)), $"from {height} m");
        }
    }

    [Fact]
    public void The_panel_that_a_cable_is_started_from_makes_room_for_it()
    {
        var turbine = _town.Place("wind_turbine", (-7, 0), finished: true);
        Selector.Select(turbine.SceneObject, ObjectType.Buildable, playSelectionSound: false);
        _town.Run(0.5f);
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.BuildablePanel));
        Scenes.FindAll<Button>().Single(button => button.Name == "Connect" && button.SceneObject.ActiveInHierarchy).Click();
        _town.Run(0.5f);
        Assert.IsType<EnergyGridConnectCursorProperties>(Tool);
        Assert.False(GameManager.UIManager.IsPanelOpen(PanelID.BuildablePanel));
    }

    [Fact]
    public void The_energy_overlay_stays_while_a_cable_is_laid()
    {
        var turbine = _town.Place("wind_turbine", (-7, 0), finished: true).Get<EnergyGridConnector>()!;
        GameManager.UIManager!.DisplayPanel(PanelID.EnergyGridOverview);
        _town.Run(0.5f);
        ClickPlug(turbine);
        _town.Run(0.5f);
        Assert.IsType<EnergyGridConnectCursorProperties>(Tool);
        Assert.Equal((true, Overlays.Type.Energy),
            (GameManager.UIManager.IsPanelOpen(PanelID.EnergyGridOverview), Overlays.OverlayType));
    }

    [Fact]
    public void A_poles_slot_action_lays_its_cable_in_that_slot_and_then_cuts_it()
    {
        var pole = Town.Pole(_town.Walkway(_town.Heart, (0, 4), (0, 10), finished: true).EndHookable!.Buildable);
        var heart = _town.Heart.Get<EnergyGridConnector>()!;
        var action = Assets.Get<DecorationActionConnect>("pole_cable_3");
        action.SetSelectable(pole);
        Assert.True(action.IsInteractable);
        action.Trigger();
        ClickPlug(heart);
        Assert.Equal([null, null, heart, null], pole.Get<EnergyGridConnector>()!.Connections);
        action.SetSelectable(pole);
        action.Trigger();
        Assert.False(heart.HasConnections());
    }

    [Fact]
    public void The_overview_and_the_energy_overlay_come_and_go_together()
    {
        var ui = GameManager.UIManager!;
        ui.DisplayPanel(PanelID.EnergyGridOverview);
        _town.Run(0.5f);
        Assert.Equal(Overlays.Type.Energy, Overlays.OverlayType);
        Overlays.OverlayType = Overlays.Type.Weight;
        _town.Run(0.5f);
        Assert.Equal((false, Overlays.Type.Weight), (ui.IsPanelOpen(PanelID.EnergyGridOverview), Overlays.OverlayType));
        Overlays.OverlayType = Overlays.Type.Energy;
        _town.Run(0.5f);
        Assert.True(ui.ClosePanel(PanelID.EnergyGridOverview));
        _town.Run(0.5f);
        Assert.Equal(Overlays.Type.None, Overlays.OverlayType);
    }

    [Fact]
    public void Whatever_takes_cables_has_a_place_for_them_a_plug_and_a_sign()
    {
        foreach (var kind in BuildableSettings.Current.Buildables.Where(kind => kind.Prefab.Get<EnergyGridConnector>().Exists()))
        {
            var template = kind.Prefab;
            Assert.True(template.VisualPrefab!.Get<ModelView>()!.Find("cable").Exists(), kind.AssetName);
            Assert.True(template.GetInChildren<QuickConnecting>(includeInactive: true).Exists(), kind.AssetName);
            Assert.True(template.GetInChildren<EnergyOverlayWorldIcon>(includeInactive: true).Exists(), kind.AssetName);
        }
    }

    void ClickPlug(EnergyGridConnector connector)
    {
        _town.Game.Step();
        Vector3 plug = connector.ConnectionTransform.Position;
        _hands.Click(plug.X, plug.Z, plug.Y);
        _town.Game.Step();
    }
}
