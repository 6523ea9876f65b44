Console.WriteLine("Wrackle");
