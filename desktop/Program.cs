Console.WriteLine("Tolvix");
